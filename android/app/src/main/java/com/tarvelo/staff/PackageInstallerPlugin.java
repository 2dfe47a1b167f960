package com.tarvelo.staff;

import android.content.Context;
import android.content.Intent;
import android.content.pm.PackageInfo;
import android.content.pm.PackageManager;
import android.content.pm.Signature;
import android.net.Uri;
import androidx.core.content.FileProvider;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.File;
import java.util.Arrays;
import java.util.HashSet;

/** Hands a downloaded package to the system's installer, but only a package of this app by the same signer. */
@CapacitorPlugin(name = "PackageInstaller")
public class PackageInstallerPlugin extends Plugin {

    @PluginMethod
    public void install(PluginCall call) {
        String path = call.getString("path");
        if (path == null) {
            call.reject("No package was named");
            return;
        }
        File file = new File(path.startsWith("file:") ? Uri.parse(path).getPath() : path);
        try {
            if (!isOwnPackage(file)) {
                call.reject("The package is not signed by the maker of this app");
                return;
            }
            Context context = getContext();
            Uri uri = FileProvider.getUriForFile(context, context.getPackageName() + ".fileprovider", file);
            Intent intent = new Intent(Intent.ACTION_VIEW)
                .setDataAndType(uri, "application/vnd.android.package-archive")
                .addFlags(Intent.FLAG_ACTIVITY_NEW_TASK | Intent.FLAG_GRANT_READ_URI_PERMISSION);
            context.startActivity(intent);
            call.resolve();
        } catch (Exception error) {
            call.reject("The package could not be installed", error);
        }
    }

    /** The newer way to read signers gives none for a file on some versions of Android; this one works on all. */
    @SuppressWarnings("deprecation")
    private boolean isOwnPackage(File file) throws PackageManager.NameNotFoundException {
        PackageManager manager = getContext().getPackageManager();
        String name = getContext().getPackageName();
        PackageInfo offered = manager.getPackageArchiveInfo(file.getPath(), PackageManager.GET_SIGNATURES);
        if (offered == null || !name.equals(offered.packageName)) return false;
        Signature[] installed = manager.getPackageInfo(name, PackageManager.GET_SIGNATURES).signatures;
        return offered.signatures != null &&
            offered.signatures.length > 0 &&
            new HashSet<>(Arrays.asList(offered.signatures)).equals(new HashSet<>(Arrays.asList(installed)));
    }
}
