namespace Vessick.Presentation;

/// <summary>Has no behaviour of its own; a flow may show it.</summary>
public class BossReplayPanel : Panel;
