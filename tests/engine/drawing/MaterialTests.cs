/*
 * Checks shader materials by what they do to the pixels: a Material goes on a red square in the
 * middle of the screen, parameters are set, and the colours or bytes read back are compared. Each
 * test case runs in an instance of its own, so it has its own stage and image. Disposing the stage
 * also fails the test if an exception was logged meanwhile.
 */
using System.Numerics;

namespace Tests.EngineLayer;

public sealed class MaterialTests : IDisposable
{
    private static readonly Vector2 Center = new(540, 960);

    private readonly Stage _stage = new();
    private readonly Image _image;

    public MaterialTests() => _image = _stage.Square(_stage.Canvas().Object, Stage.Red);

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(Shaders.Picture, "_Black")]
    [InlineData(Shaders.Picture, "_UpgradeColOverride")]
    [InlineData(Shaders.Picture, "_UpgradeFade")]
    [InlineData(Shaders.Picture, "_Effect")]
    [InlineData(Shaders.Picture, "_Shutter")]
    [InlineData(Shaders.Sweep, "_Effect")]
    [InlineData(Shaders.Dissolve, "_Cutoff")]
    [InlineData(Shaders.Glitch, "_GlitchColourControl")]
    [InlineData(Shaders.Glitch, "_HoloGlitchControl")]
    [InlineData(Shaders.Blur, "_Radius")]
    [InlineData(Shaders.Border, "_FrameThickness")]
    public void A_parameter_is_neutral_until_it_is_set_and_then_seen(string shader, string parameter)
    {
        var before = Pixels();
        var material = new Material(shader);
        _stage.Host.Run(() => _image.Material = material);
        Assert.True(material.Has(parameter));
        Assert.False(material.Has("_Unknown"));
        Assert.False(material.HasEffect);
        Assert.Equal(before, Pixels());
        var neutral = material.GetVector(parameter);
        // The value tried must differ from the neutral one, or the picture could not change. A
        // neutral value of zero or with a negative X gets 0.3, others get 0.5; Blur gets 20 and
        // Sweep 0 whatever their neutral value is.
        material.Set(parameter, shader switch
        {
            Shaders.Blur => new Vector4(20),
            Shaders.Sweep => new Vector4(0),
            _ => neutral == Vector4.Zero || neutral.X < 0 ? new Vector4(0.3f) : new Vector4(0.5f),
        });
        Assert.NotEqual(before, Pixels());
        material.Set(parameter, neutral);
        Assert.Equal(before, Pixels());
    }

    [Fact]
    public void Wipe_flash_and_shutter_do_what_they_say()
    {
        var material = new Material(Shaders.Picture);
        _stage.Host.Run(() => _image.Material = material);
        material.Set("_Effect", 0.5f);
        // The square spans x 440 to 640, so both points, 460 and 620, lie inside it: at 0.5 the
        // wipe leaves the left half and takes the right.
        Assert.Equal([Stage.Red, Color.Black], _stage.Look(Center - new Vector2(80, 0), Center + new Vector2(80, 0)));
        material.Set("_Effect", 1);
        material.Set("_Shutter", 0.5f);
        Assert.Equal([Color.Black, Stage.Red, Color.Black], _stage.Look(Center - new Vector2(80, 0), Center, Center + new Vector2(80, 0)));
        material.Set("_Shutter", 1);
        material.Set("_Black", Color.White);
        Stage.AssertLike(Color.White, _stage.LookAtMiddle());
        material.Set("_Black", Vector4.Zero);
        material.Set("_Color", new Color(0.5f, 1, 1));
        // The tint multiplies the red, 1 times 0.5, but does not count as an effect; wipe, shutter
        // and flash had to be back at rest before this.
        Assert.False(material.HasEffect);
        Stage.AssertLike(new Color(0.5f, 0, 0), _stage.LookAtMiddle());
    }

    [Fact]
    public void A_material_is_shared_by_all_who_hold_it_and_a_copy_is_not()
    {
        var other = _stage.Square(_image.Object.Parent!, Stage.Red);
        var shared = new Material(Shaders.Picture);
        _stage.Host.Run(() =>
        {
            other.Box.AnchoredPosition = new Vector2(300, 0);
            (_image.Material, other.Material) = (shared, shared);
            shared.Set("_UpgradeColOverride", 1);
        });
        Assert.Equal([Color.White, Color.White], _stage.Look(Center, Center + new Vector2(300, 0)));
        // The copy takes over the 1 that is set at this moment, so the 0 set next on the shared
        // material reaches only _image.
        _stage.Host.Run(() => other.Material = shared.Copy());
        shared.Set("_UpgradeColOverride", 0);
        Assert.Equal([Stage.Red, Color.White], _stage.Look(Center, Center + new Vector2(300, 0)));
    }

    private byte[] Pixels()
    {
        using var picture = _stage.Host.TakeBitmap();
        return picture.Bytes;
    }
}
