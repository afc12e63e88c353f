namespace Marrowby.UI;

public enum ToggleState
{
    On = 0,
    Off = 1,
}

/// <summary>Something that a tap opens and closes.</summary>
public interface IToggleable
{
    ToggleState State { get; }
    Action<IToggleable, ToggleState>? onToggled { get; set; }
    void Toggle();
}

/// <summary>A small text that opens on a tap and closes by itself.</summary>
public class Tooltip : Component, IToggleable
{
    [Stored] public bool overrideSortOrder;
    [Stored] public int sortOrder;
    [Stored] public float toolTipAutoCloseTime = 2;
    [Stored] public StateAnimator? animator;
    [Stored] public Label? title;
    [Stored] public Label? description;

    public ToggleState State { get; private set; } = ToggleState.Off;
    public Action<IToggleable, ToggleState>? onToggled { get; set; }

    public void SetText(string titleString, string descriptionString) { }

    public void Toggle() { }
}

/// <summary>Keeps at most one of its members open.</summary>
public class ToggleGroup
{
    public void Add(IToggleable toggleable) { }

    public void Remove(IToggleable toggleable) { }

    public void Reset() { }
}

/// <summary>The objects of a pool: those that wait and those in use.</summary>
public class PoolerModel : Component
{
    [Stored] public Pool Pooler = new();

    public Queue<SceneObject> ObjectPool { get; } = [];
    public List<SceneObject> SpawnedObjects { get; } = [];

    /// <summary>What the pool is filled with, and how often.</summary>
    public class Pool
    {
        [Stored] public SceneObject? template;
        [Stored] public int size;
    }
}

/// <summary>Hands out short-lived objects again and again.</summary>
public class PoolerController : Component
{
    [Stored] public PoolerModel? model;

    public SceneObject? SpawnObjectFromPool() => default;

    public void ReturnObjectToPool(SceneObject obj) { }

    public void ReturnAllToPool() { }

    public List<SceneObject> GetSpawnedObjects() => model?.SpawnedObjects ?? [];
}

/// <summary>Tells when the part of the screen without notches and round corners changed.</summary>
public class DetectSafeAreaChange : Component
{
    public static event Action<Rect>? onSafeAreaChanged { add { } remove { } }

    public static void UpdateRectTransformForSafeArea(Rect safeArea, Box rectTransform) { }
}

/// <summary>Fits its box into the safe area.</summary>
public class ResizeForSafeArea : Component
{
    public Action<Rect>? onResizeForSafeArea;
}
