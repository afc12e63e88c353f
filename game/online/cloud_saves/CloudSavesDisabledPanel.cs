namespace Vessick.Presentation;

/// <summary>Tells that the cloud gets nothing more until the next start, and that the tower is safe on this machine.</summary>
public class CloudSavesDisabledPanel : Panel;
