using System.Reflection;

namespace Tests;

/// <summary>Stands for an object of which a test needs a few answers: by the name of what is called, otherwise nothing or zero.</summary>
public class Answering : DispatchProxy
{
    private Func<string, object?> _answer = _ => null;

    public static T With<T>(Func<string, object?> answer) where T : class
    {
        var made = Create<T, Answering>();
        ((Answering)(object)made)._answer = answer;
        return made;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments) =>
        _answer(method!.Name) ?? (method.ReturnType.IsValueType && method.ReturnType != typeof(void) ? Activator.CreateInstance(method.ReturnType) : null);
}
