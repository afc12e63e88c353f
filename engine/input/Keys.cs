namespace Engine;

/// <summary>The keys that the game reacts to; typed characters come as text.</summary>
public enum Key
{
    None,

    /// <summary>Escape on a keyboard, the back key of a phone.</summary>
    Back,
    Enter, Space, Tab, Backspace, Delete,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    A, C, V, X, Z,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,
}
