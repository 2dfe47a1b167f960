package com.tarvelo.staff;

import android.util.Base64;
import android.webkit.CookieManager;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.IOException;
import java.util.Map;
import java.util.UUID;
import java.util.concurrent.ConcurrentHashMap;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.concurrent.Future;
import java.util.concurrent.TimeUnit;
import okhttp3.Call;
import okhttp3.MediaType;
import okhttp3.OkHttpClient;
import okhttp3.Request;
import okhttp3.RequestBody;
import okhttp3.Response;
import okio.Buffer;
import okio.BufferedSink;
import okio.Pipe;

/**
 * Posts a body piece by piece: so a long video needs no more memory than a piece, the app knows how far it is, and it can be
 * stopped. The app waits for each piece before it hands over the next, and decides how long it waits. A server that takes no
 * such body answers before it has all of it, and breaks off. The system's own requests lose that answer, OkHttp reads it.
 */
@CapacitorPlugin(name = "PostStream")
public class PostStreamPlugin extends Plugin {

    private interface Step {
        JSObject take() throws Exception;
    }

    /** The body of a post: it waits in a thread of its own for the pieces that the app hands over. */
    private static class Post extends RequestBody {

        private final Pipe pieces = new Pipe(64 * 1024);
        private final MediaType type;
        private final long length;
        private Call request;
        private Future<JSObject> answer;

        Post(String type, long length) {
            this.type = MediaType.parse(type);
            this.length = length;
        }

        @Override
        public MediaType contentType() {
            return type;
        }

        @Override
        public long contentLength() {
            return length;
        }

        @Override
        public boolean isOneShot() {
            return true;
        }

        @Override
        public void writeTo(BufferedSink line) throws IOException {
            line.writeAll(pieces.source());
        }

        JSObject send() throws IOException {
            try (Response response = request.execute()) {
                return new JSObject().put("status", response.code()).put("text", response.body().string());
            } finally {
                // A piece that nobody takes any more would wait for ever.
                pieces.cancel();
            }
        }
    }

    private final OkHttpClient http = new OkHttpClient.Builder()
        .connectTimeout(0, TimeUnit.SECONDS)
        .readTimeout(0, TimeUnit.SECONDS)
        .writeTimeout(0, TimeUnit.SECONDS)
        .build();
    private final Map<String, Post> posts = new ConcurrentHashMap<>();
    private final ExecutorService threads = Executors.newCachedThreadPool();

    @PluginMethod
    public void open(PluginCall call) {
        take(call, () -> {
            String url = call.getString("url");
            Post post = new Post(call.getString("type"), call.getData().getLong("length"));
            Request.Builder request = new Request.Builder().url(url).post(post);
            String cookies = CookieManager.getInstance().getCookie(url);
            if (cookies != null) request.header("Cookie", cookies);
            post.request = http.newCall(request.build());
            post.answer = threads.submit(post::send);
            String id = UUID.randomUUID().toString();
            posts.put(id, post);
            return new JSObject().put("id", id);
        });
    }

    /** Refuses a piece when the post has been answered or broken off: `end` then tells which. */
    @PluginMethod
    public void write(PluginCall call) {
        take(call, () -> {
            Buffer piece = new Buffer().write(Base64.decode(call.getString("bytes"), Base64.DEFAULT));
            postOf(call).pieces.sink().write(piece, piece.size());
            return new JSObject();
        });
    }

    @PluginMethod
    public void end(PluginCall call) {
        take(call, () -> {
            Post post = postOf(call);
            try {
                post.pieces.sink().close();
                return post.answer.get();
            } finally {
                posts.remove(call.getString("id"));
            }
        });
    }

    @PluginMethod
    public void stop(PluginCall call) {
        take(call, () -> {
            Post post = posts.remove(call.getString("id"));
            if (post != null) post.request.cancel();
            return new JSObject();
        });
    }

    @Override
    protected void handleOnDestroy() {
        for (Post post : posts.values()) threads.execute(post.request::cancel);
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

    private Post postOf(PluginCall call) {
        Post post = posts.get(call.getString("id"));
        if (post == null) throw new IllegalStateException("This post has ended");
        return post;
    }
}
