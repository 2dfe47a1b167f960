package com.tarvelo.staff;

import android.util.Base64;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.ByteArrayOutputStream;
import java.io.InputStream;
import java.io.OutputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.util.Map;
import java.util.UUID;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;

/**
 * Posts a body piece by piece: so a long video needs no more memory than a piece, the app knows how far it is, and it can be
 * stopped. The app waits for each piece before it hands over the next, and decides how long it waits.
 */
@CapacitorPlugin(name = "PostStream")
public class PostStreamPlugin extends Plugin {

    private interface Step {
        JSObject take() throws Exception;
    }

    private final Map<String, HttpURLConnection> posts = new ConcurrentHashMap<>();
    private final ExecutorService threads = Executors.newCachedThreadPool();

    @PluginMethod
    public void open(PluginCall call) {
        take(call, () -> {
            HttpURLConnection post = (HttpURLConnection) new URL(call.getString("url")).openConnection();
            post.setRequestMethod("POST");
            post.setRequestProperty("Content-Type", call.getString("type"));
            post.setDoOutput(true);
            post.setFixedLengthStreamingMode(call.getData().getLong("length"));
            post.connect();
            String id = UUID.randomUUID().toString();
            posts.put(id, post);
            return new JSObject().put("id", id);
        });
    }

    @PluginMethod
    public void write(PluginCall call) {
        take(call, () -> {
            OutputStream body = postOf(call).getOutputStream();
            body.write(Base64.decode(call.getString("bytes"), Base64.DEFAULT));
            body.flush();
            return new JSObject();
        });
    }

    @PluginMethod
    public void end(PluginCall call) {
        take(call, () -> {
            HttpURLConnection post = postOf(call);
            try {
                post.getOutputStream().close();
                int status = post.getResponseCode();
                InputStream answer = status < 400 ? post.getInputStream() : post.getErrorStream();
                return new JSObject().put("status", status).put("text", answer == null ? "" : read(answer));
            } finally {
                posts.remove(call.getString("id"));
                post.disconnect();
            }
        });
    }

    @PluginMethod
    public void stop(PluginCall call) {
        take(call, () -> {
            HttpURLConnection post = posts.remove(call.getString("id"));
            if (post != null) post.disconnect();
            return new JSObject();
        });
    }

    @Override
    protected void handleOnDestroy() {
        for (HttpURLConnection post : posts.values()) threads.execute(post::disconnect);
        threads.shutdown();
    }

    /** The system allows no network on the thread that calls plug-ins, and the next call must not wait for this one. */
    private void take(PluginCall call, Step step) {
        threads.execute(() -> {
            try {
                call.resolve(step.take());
            } catch (Exception error) {
                call.reject("The post was broken off", error);
            }
        });
    }

    private HttpURLConnection postOf(PluginCall call) throws Exception {
        HttpURLConnection post = posts.get(call.getString("id"));
        if (post == null) throw new IllegalStateException("This post has ended");
        return post;
    }

    private static String read(InputStream answer) throws Exception {
        ByteArrayOutputStream text = new ByteArrayOutputStream();
        byte[] piece = new byte[8192];
        for (int length; (length = answer.read(piece)) > 0; ) text.write(piece, 0, length);
        return text.toString("UTF-8");
    }
}
