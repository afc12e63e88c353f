using System.Reflection;

namespace Tests;

/// <summary>Stands for an object of which a test needs a few answers, by the name of what is called. Other questions go to a real one, else get nothing or zero.</summary>
public class Answering : DispatchProxy
{
    private Func<string, object?> _answer = _ => null;
    private object? _otherwise;

    public static T With<T>(Func<string, object?> answer, T? otherwise = null) where T : class
    {
        var made = Create<T, Answering>();
        ((Answering)(object)made)._answer = answer;
        ((Answering)(object)made)._otherwise = otherwise;
        return made;
    }

    protected override object? Invoke(MethodInfo? method, object?[]? arguments) => _answer(method!.Name)
        ?? (_otherwise is not null ? method.Invoke(_otherwise, arguments)
        : method.ReturnType.IsValueType && method.ReturnType != typeof(void) ? Activator.CreateInstance(method.ReturnType) : null);
}
