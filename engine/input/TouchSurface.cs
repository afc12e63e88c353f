namespace Engine;

/// <summary>Takes every touch on the screen that nothing else took: the world that is dragged about.</summary>
public class TouchSurface : Component;
