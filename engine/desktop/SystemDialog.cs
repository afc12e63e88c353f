using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>The system's own message box: it needs nothing of the game's content.</summary>
public static unsafe partial class SystemDialog
{
    private const int LettersOfLocale = 0;

    /// <summary>Waits for the answer; a system that cannot ask says no.</summary>
    public static bool Ask(string title, string text, string yes, string no)
    {
        fixed (byte* titleBytes = Bytes(title), textBytes = Bytes(text), yesBytes = Bytes(yes), noBytes = Bytes(no))
        {
            var buttons = stackalloc SDL_MessageBoxButtonData[]
            {
                new() { buttonID = 0, text = noBytes, flags = SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT },
                new() { buttonID = 1, text = yesBytes, flags = SDL_MessageBoxButtonFlags.SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT },
            };
            var box = new SDL_MessageBoxData
            {
                flags = SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR,
                title = titleBytes,
                message = textBytes,
                numbuttons = 2,
                buttons = buttons,
            };
            int pressed;
            if (SDL_ShowMessageBox(&box, &pressed))
                return pressed == 1;
            Console.Error.WriteLine(text);
            return false;
        }
    }

    /// <summary>Says it on the error output, and in a box when nobody sits at a terminal: there it would only hold up the next command.</summary>
    public static void Tell(string title, string text)
    {
        Console.Error.WriteLine(text);
        if (Console.IsInputRedirected && Console.IsErrorRedirected)
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, Spell(title), Spell(text), null);
    }

    private static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(Spell(text) + '\0');

    /// <summary>
    /// On Linux a box ends its text at the first letter that the system's locale lacks. Where the locale is not installed, those are all but the
    /// plainest: umlauts are spelt out then.
    /// </summary>
    private static string Spell(string text) =>
        OperatingSystem.IsLinux() && Marshal.PtrToStringUTF8(SetLocale(LettersOfLocale, "")) is null or "C" or "POSIX" ? SpellOut(text) : text;

    private static string SpellOut(string text) => string.Concat(text.Select(static letter => letter switch
    {
        'ä' => "ae",
        'ö' => "oe",
        'ü' => "ue",
        'Ä' => "Ae",
        'Ö' => "Oe",
        'Ü' => "Ue",
        'ß' => "ss",
        '…' => "...",
        '–' => "-",
        '’' => "'",
        '„' or '“' or '”' => "\"",
        _ => char.IsAscii(letter) ? letter.ToString() : "?",
    }));

    [LibraryImport("libc", EntryPoint = "setlocale", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint SetLocale(int category, string locale);
}
