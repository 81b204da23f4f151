package org.quzworks.lib;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;

/** A phone with the game on it, as far as the game can tell. Prints what the game asks the app for. */
public class Phone {
  static void say(String line) {
    System.out.println("> " + line);
  }

  /** The way SDKs answer: from a thread that the game doesn't know. */
  static Thread answer(Runnable call) {
    Thread thread = new Thread(call);
    thread.start();
    return thread;
  }

  /** Only now, so at the first start the game has begun without its files. */
  static void copy(Path from, Path to) {
    try (var all = Files.walk(from)) {
      for (Path file : (Iterable<Path>) all.filter(Files::isRegularFile)::iterator) {
        Path copy = to.resolve(from.relativize(file));
        Files.createDirectories(copy.getParent());
        Files.copy(file, copy, StandardCopyOption.REPLACE_EXISTING);
      }
    } catch (IOException problem) {
      say(problem.toString());
    }
  }

  static Path folder;

  public static void main(String[] arguments) throws Exception {
    folder = Path.of(arguments[1]);
    System.load(arguments[0]);
    QuzWorksJNIHelper.nativeSetExternalAssetPath(arguments[1]);
    QuzWorksActivity.nativeComeBack(); // Android's first "resume"
    QuzWorksJNIHelper.nativeShowGameStringTip("龙"); // a tip before there is a screen
    QuzWorksActivity.nativeCreateScreen(arguments[1], 960, 640);
    while (QuzWorksActivity.nativeDrawFrame() && !QuzWorksActivity.ready) {}

    say(QuzWorksJNIHelper.nativeDesDecrypt("epNoFRNZDWEaLLxzSjbLAQwvfK+rCrMm"));
    say("HC " + QuzWorksJNIHelper.nativeOrwenHCEnabled());
    QuzWorksActivity.nativeLeave();
    QuzWorksActivity.nativeComeBack();

    answer(() -> QuzWorksJNIHelper.nativePostNotification("龙🐉")).join();
    say("no frame since");
    QuzWorksActivity.nativeDrawFrame();
    answer(QuzWorksJNIHelper::nativeTerminateApp).join();
    say("goes on: " + QuzWorksActivity.nativeDrawFrame());
    QuzWorksActivity.nativeLeave();  // the activity is closed and opened again in the same process
    answer(QuzWorksJNIHelper::nativeTerminateApp).join();
    QuzWorksActivity.nativeCreateScreen(arguments[1], 480, 800);  // the device is still being rotated
    QuzWorksActivity.nativeCreateScreen(arguments[1], 800, 480);
    QuzWorksActivity.nativeComeBack();
    QuzWorksActivity.ready = false;
    while (QuzWorksActivity.nativeDrawFrame() && !QuzWorksActivity.ready) {}
    say("begins anew: " + QuzWorksActivity.ready);
    System.exit(0);  // as Android does, without calling the game
  }
}

class QuzWorksActivity {
  static native void nativeCreateScreen(String folder, int width, int height);
  static native boolean nativeDrawFrame();
  static native void nativeTouch(int action, int finger, float x, float y);
  static native void nativeType(String words);
  static native void nativeErase();
  static native void nativeCloseKeyboard();
  static native void nativeLeave();
  static native void nativeComeBack();

  static boolean ready;

  static void setMultiTouchEnabled(boolean enabled) {
    Phone.say("multi-touch " + enabled);
    ready = true;
  }
}

class QuzWorksJNIHelper {
  static native void nativeSetExternalAssetPath(String path);
  static native void nativeSetExternalUpdatePath(String path);
  static native void nativeStartToCopyFile(String file);
  static native void nativeCopyFileSuccessful(String file, int done, int total);
  static native void nativeCopyFileFailed(String file, String message);
  static native void nativeCopyAssetsFinished(boolean ok);
  static native void nativeOnWebViewClosed(String tag);
  static native void nativeShowGameStringTip(String text);
  static native void nativePostNotification(String name);
  static native void nativePostNotificationWithString(String name, String text);
  static native void nativeTerminateApp();
  static native boolean nativeOrwenHCEnabled();
  static native String nativeDesDecrypt(String text);
  static native void nativeOrwenLoginFinished(String id, String name, String token);
  static native void nativeOrwenPlatformLeaved();
  static native void nativeOrwenUserAccountLogout();
  static native void nativeOrwenRechargeCancelled();
  static native void nativeOrwenRechargeSuccessful(String text);
  static native void nativeOrwenRechargeFailed(String text);
  static native void nativeTavikLoginFinished(String id, String name, String token);
  static native void nativeTavikPlatformLeaved();
  static native void nativeTavikUserAccountLogout();
  static native void nativeTavikRechargeCancelled();
  static native void nativeTavikRechargeSuccessful(String text);
  static native void nativeTavikRechargeFailed(String text);
  static native void nativeVelmarRechargeCancelled();
  static native void nativeVelmarRechargeSuccessful(String text);
  static native void nativeVelmarRechargeFailed(String text);

  static int asked;

  static boolean isTabletDevice() {
    throw new IllegalStateException("not yet");
  }

  static void clearLocalNotification() {
    Phone.say("clearLocalNotification");
  }

  static void copyAssets() {
    Phone.say("copyAssets");
    Phone.answer(() -> {
      Phone.copy(Phone.folder.resolve("package"), Phone.folder);
      nativeCopyFileSuccessful("一.png", 1, 1);
      nativeCopyAssetsFinished(true);
    });
  }

  static void initOrwenSDKPlatform() {
    Phone.say("initOrwenSDKPlatform");
  }

  static boolean isOrwenSDKInitEnd() {
    return ++asked > 3;
  }

  static void initBroltSDK() {
    Phone.say("initBroltSDK");
    Phone.answer(() -> nativePostNotification("EVENT_Brolt_SDK_INIT_SUCCESSFUL"));
  }

  static void openWebView(String url, String tag, boolean a, boolean b) {}
}
