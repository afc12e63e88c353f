/*
 * Drives the card panel of a game that is already running. Fill gives out the cards and returns
 * the routine that builds their views, which the caller has to run before opening or scrolling
 * shows them.
 */
using System.Collections;
using System.Numerics;
using Vessick.Presentation;

namespace Benchmarks;

/// <summary>The guild of a running game with 60 cards, all owned.</summary>
internal sealed class Guild
{
    private const int Cards = 60;

    /// <summary>
    /// Looked up at construction, so a Guild has to be created inside the host's Run, once the
    /// panel exists.
    /// </summary>
    private readonly CharacterUpgradableCurrencyPanel _panel = GameHost.Current.Scenes.FindAll<CharacterUpgradableCurrencyPanel>()[0];

    public IEnumerator Fill()
    {
        var characters = CharacterIntroController.Instance.GetAllCharacters();
        foreach (var card in characters)
        {
            // Nobody's introduction shall cover the guild.
            CharacterIntroController.Instance.ShownCharacters.Enqueue(card);
            card.Add(3, "", "", "", "");
        }
        _panel.CleanupEntityViews();
        // Characters repeat when there are fewer than 60: with 25 of them, view 59 shows number 9.
        return _panel.CreateEntityViews([.. Enumerable.Range(0, Cards).Select(i => characters[i % characters.Length])], null);
    }

    public void Open() => _panel.Show();

    public void Close()
    {
        _panel.InstantHide();
        _panel.Hide();
    }

    public void ScrollTo(float share) => _panel.scrollRect!.NormalizedPosition = new Vector2(0, share);

    /// <summary>Up and down, one way in five seconds.</summary>
    public IEnumerator Scroll()
    {
        for (var way = 0.0; ; way += GameTime.UnscaledDelta / 5)
        {
            // Runs from 1 down to 0 and back: way 0.5 gives 0.5, way 1 gives 0, way 2 gives 1
            // again.
            ScrollTo((float)Math.Abs(way % 2 - 1));
            yield return Wait.Frame;
        }
    }
}
