namespace Vessick.NativePlugins;

/// <summary>The place for calls into a platform's own libraries; the desktop needs none.</summary>
public class VessickNativeBindings;
