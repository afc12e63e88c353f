namespace Engine;

/// <summary>
/// One thing of a scene: a name, an active flag, ordered children and components, and a place. Y points up everywhere.
/// It comes to life when it hangs, directly or not, on a loaded scene and all above it are active.
/// </summary>
public sealed partial class SceneObject : IShared
{
    private readonly List<SceneObject> _children = [];
    private readonly List<Component> _components = [];
    private SceneObject? _parent;
    private Scene? _scene;
    private bool _active = true;
    private bool _isGone;

    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        if (parent is not null)
            SetParent(parent, keepWorldPlace: false);
    }

    public string Name { get; set; }

    /// <summary>The object's own flag; see <see cref="ActiveInHierarchy"/> for whether it really takes part.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            _active = value;
            Refresh();
            TellSiblingsChanged();
        }
    }

    /// <summary>Active itself, like all above it, in a loaded scene.</summary>
    public bool ActiveInHierarchy { get; private set; }

    public bool IsDestroyed { get; private set; }

    public SceneObject? Parent
    {
        get => _parent;
        set => SetParent(value, keepWorldPlace: false);
    }

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    /// <summary>The scene that the object's topmost parent stands in; none for templates and detached trees.</summary>
    public Scene? Scene => Root._scene;

    public SceneObject Root
    {
        get
        {
            var root = this;
            while (root._parent is not null)
                root = root._parent;
            return root;
        }
    }

    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (IsDestroyed || Siblings is not { } siblings)
                return;
            var index = Math.Clamp(value, 0, siblings.Count - 1);
            var old = siblings.IndexOf(this);
            if (old == index)
                return;
            siblings.RemoveAt(old);
            siblings.Insert(index, this);
            TellSiblingsChanged();
        }
    }

    /// <summary>Children were added, removed, moved or switched: layouts listen.</summary>
    public event Action? ChildrenChanged;

    private List<SceneObject>? Siblings => _parent?._children ?? _scene?.RootList;

    /// <summary>Hangs the object under another, or (null) onto the root of its scene.</summary>
    public void SetParent(SceneObject? parent, bool keepWorldPlace)
    {
        if (parent == _parent || IsDestroyed)
            return;
        for (var above = parent; above is not null; above = above._parent)
            if (above == this)
                throw new InvalidOperationException($"{Name} cannot stand below itself.");
        var place = keepWorldPlace ? WorldMatrix : default;
        var scene = parent is null ? Scene : null;
        Detach();
        _parent = parent;
        _scene = scene;
        Siblings?.Add(this);
        PlaceChanged();
        if (keepWorldPlace)
            SetWorldMatrix(place);
        for (var i = 0; i < _components.Count; i++)
            _components[i].ParentChanged(keepWorldPlace);
        Refresh();
        TellSiblingsChanged();
    }

    public T Add<T>() where T : Component, new()
    {
        var component = new T();
        Add(component);
        return component;
    }

    /// <summary>Adds a component; on an active object its created and enabled hooks run inside this call.</summary>
    public Component Add(Component component)
    {
        component.Object = this;
        _components.Add(component);
        component.ParentChanged(keptPlace: false);
        if (ActiveInHierarchy)
        {
            component.RunCreated();
            if (component.IsActiveAndEnabled)
                component.SetRunning(true);
        }
        return component;
    }

    /// <summary>Moves the object to the root of the kept set: it survives scene loads.</summary>
    public void Keep() => GameHost.Current.Scenes.Kept.Add(this);

    /// <summary>Takes the object off its parent at once; its hooks run at the end of the frame.</summary>
    public void Destroy() => Destroy(now: false);

    public void DestroyNow() => Destroy(now: true);

    /// <summary>Destroys the object after some seconds of scaled time.</summary>
    public void DestroyAfter(float seconds) => GameHost.Current.Scenes.DestroyLater(this, seconds);

    public override string ToString() => Name;

    /// <summary>A sleeping object of the same name, flag and place, with neither components nor children.</summary>
    internal SceneObject Twin() => new(Name)
    {
        _active = _active,
        _position = _position,
        _rotation = _rotation,
        _scale = _scale,
        _depth = _depth,
    };

    internal int IndexOf(Component component) => _components.IndexOf(component);

    internal void EnterScene(Scene scene)
    {
        if (IsDestroyed || (_parent is null && _scene == scene))
            return;
        Detach();
        _parent = null;
        _scene = scene;
        scene.RootList.Add(this);
        PlaceChanged();
        for (var i = 0; i < _components.Count; i++)
            _components[i].ParentChanged(keptPlace: true);
        Refresh();
        TellSiblingsChanged();
    }

    internal void DestroyComponent(Component component, bool now)
    {
        if (component.IsDestroyed)
            return;
        component.IsDestroyed = true;
        _components.Remove(component);
        Routine.EndAll(component);
        if (now)
            component.RunDestroyed();
        else
            GameHost.Current.Scenes.DestroyAtFrameEnd(component);
    }

    /// <summary>Runs the hooks of a destroyed tree: disabled on all, then destroyed on all.</summary>
    internal void RunDestroyed()
    {
        if (_isGone)
            return;
        DisableAll();
        DestroyAll();
        _parent = null;
    }

    internal void Wake(List<Component> changed)
    {
        if (_active && !ActiveInHierarchy)
            Switch(true, changed);
    }

    private void Destroy(bool now)
    {
        if (!IsDestroyed)
        {
            Detach();
            MarkDestroyed();
            EndRoutines();
            if (!now)
                GameHost.Current.Scenes.DestroyAtFrameEnd(this);
        }
        if (now)
            RunDestroyed();
    }

    private void MarkDestroyed()
    {
        IsDestroyed = true;
        ActiveInHierarchy = false;
        foreach (var component in _components)
            component.IsDestroyed = true;
        foreach (var child in _children)
            child.MarkDestroyed();
    }

    private void EndRoutines()
    {
        for (var i = 0; i < _components.Count; i++)
            Routine.EndAll(_components[i]);
        for (var i = 0; i < _children.Count; i++)
            _children[i].EndRoutines();
    }

    private void DisableAll()
    {
        for (var i = 0; i < _components.Count; i++)
            _components[i].SetRunning(false);
        for (var i = 0; i < _children.Count; i++)
            _children[i].DisableAll();
    }

    private void DestroyAll()
    {
        if (_isGone)
            return;
        _isGone = true;
        for (var i = 0; i < _components.Count; i++)
            _components[i].RunDestroyed();
        for (var i = 0; i < _children.Count; i++)
            _children[i].DestroyAll();
    }

    private void TellSiblingsChanged()
    {
        if (ActiveInHierarchy || _parent is { ActiveInHierarchy: true })
            GameHost.Current.Scenes.TreeVersion++;
        _parent?.ChildrenChanged?.Invoke();
    }

    private void Detach()
    {
        if (Siblings is not { } siblings)
            return;
        siblings.Remove(this);
        TellSiblingsChanged();
        _scene = null;
    }

    /// <summary>Brings this object and all below it to the state that their flags ask for.</summary>
    private void Refresh()
    {
        if (IsDestroyed)
            return;
        var active = _active && (_parent?.ActiveInHierarchy ?? _scene is { IsLoaded: true });
        if (active == ActiveInHierarchy)
            return;
        var scenes = GameHost.Current.Scenes;
        var changed = scenes.BorrowList();
        Switch(active, changed);
        if (active)
            SceneManager.Wake(changed);
        else
            SceneManager.Sleep(changed);
        scenes.GiveBack(changed);
    }

    private void Switch(bool active, List<Component> changed)
    {
        ActiveInHierarchy = active;
        changed.AddRange(_components);
        foreach (var child in _children)
            if (child._active)
                child.Switch(active, changed);
    }
}
