namespace Vessick.Presentation;

/// <summary>Starts the ads, a frame after it was asked to.</summary>
public class AppTrackingLoadPhase : PassiveLoadPhase;
