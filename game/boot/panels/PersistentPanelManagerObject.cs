namespace Vessick.Presentation;

/// <summary>Takes its object along into the next scene, once: a later one goes again.</summary>
public class PersistentPanelManagerObject : PersistentSingleton<PersistentPanelManagerObject>;
