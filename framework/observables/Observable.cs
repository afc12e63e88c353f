using System.Reflection;

namespace Harrowdell.PlayerPrefs;

public delegate void ValueChangedEvent();

/// <summary>Holds a value and tells its observers when it changes.</summary>
public class Observable<T>
{
    protected T value;
    private ValueChangedEvent? onValueChanged;

    public Observable() : this(default!) { }

    public Observable(T value) => this.value = value;

    public T Value
    {
        get => value;
        set
        {
            if (EqualityComparer<T>.Default.Equals(this.value, value))
                return;
            this.value = value;
            onValueChanged?.Invoke();
        }
    }

    public static implicit operator T(Observable<T> observable) => observable.value;

    /// <summary>An observer added twice is told twice.</summary>
    public void AddObserver(ValueChangedEvent observer) => onValueChanged += observer;

    public void RemoveObserver(ValueChangedEvent observer) => onValueChanged -= observer;

    public override string ToString() => value!.ToString()!;

    /// <summary>Finds an observable that a singleton publishes, by the names of class and property: "Wallet.Coins".</summary>
    public static Observable<T> Find(string parameter)
    {
        ArgumentNullException.ThrowIfNull(parameter);
        var dot = parameter.LastIndexOf('.');
        if (dot < 0)
            throw new ArgumentException("Parameter must be of the form (Type.Property)");
        var (typeName, propertyName) = (parameter[..dot], parameter[(dot + 1)..]);

        var type = FindType(typeName) ?? throw new ArgumentException($"Type ({typeName}) not defined");
        var instanceProperty = type.GetProperty("Instance", BindingFlags.Public | BindingFlags.Static | BindingFlags.FlattenHierarchy)
            ?? throw new ArgumentException($"No public static property (Instance) found in ({type})");
        var instance = instanceProperty.GetValue(null) ?? throw new NullReferenceException($"Property (Instance) in ({type}) was null");
        var property = type.GetProperty(propertyName) ?? throw new ArgumentException($"No public property ({propertyName}) found in ({type})");

        object? found;
        try
        {
            found = property.GetValue(instance);
        }
        catch (Exception exception)
        {
            throw new InvalidCastException($"Property (Instance) in ({type}) could not be cast to ({type})", exception);
        }
        if (found == null)
            throw new NullReferenceException($"Property ({propertyName}) in ({type}) was null");
        return found as Observable<T>
            ?? throw new InvalidCastException($"Property ({propertyName}) in ({type}) of type ({found.GetType()}) could not be cast to ({typeof(Observable<T>)})");
    }

    private static Type? FindType(string name) =>
        AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(name)).FirstOrDefault(type => type != null);
}
