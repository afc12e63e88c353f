namespace Vessick.Assets;

/// <summary>A fighter's colours in battle effects.</summary>
[Record]
public class BattleEffectColourPalette
{
    [Stored] public Color primaryColour = Color.White;
    [Stored] public Color secondaryColour = Color.White;
    [Stored] public Gradient? trailGradient;
}
