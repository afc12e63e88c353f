using System.Globalization;

namespace Vessick.Presentation;

/// <summary>For developers: every press shows a number, to try its look.</summary>
public class DamageNumbersTest : Component
{
    [Stored] public FloatingNumber numberTemplate = null!;

    protected override void Update()
    {
        if (Input.WasMousePressed())
            numberTemplate.Spawn(Object, Object.Position, EngineRandom.Range(1, 99999).ToString(CultureInfo.CurrentCulture));
    }
}
