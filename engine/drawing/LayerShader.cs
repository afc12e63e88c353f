using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Has a paint show a surface through a shader. The graphics library is asked directly, as for a <see cref="Mesh"/>: its own classes
/// would be dozens of objects for each layer in every frame of a cutscene.
/// </summary>
internal static unsafe partial class LayerShader
{
    private const string Library = "libSkiaSharp";

    /// <summary>Takes the shader's numbers and pictures in the order of its code; the first picture is left to the surface.</summary>
    public static void Set(SKPaint paint, SKRuntimeEffect effect, ReadOnlySpan<float> numbers, Span<nint> pictures, SKSurface surface, SKPoint origin)
    {
        var (smooth, place) = (new SKSamplingOptions(SKFilterMode.Linear), SKMatrix.CreateTranslation(origin.X, origin.Y));
        var image = Snapshot(surface.Handle);
        pictures[0] = ShaderOf(image, SKShaderTileMode.Decal, SKShaderTileMode.Decal, &smooth, null);
        fixed (void* firstNumber = numbers, firstPicture = pictures)
        {
            var data = Copy(firstNumber, numbers.Length * sizeof(float));
            var shader = Make(effect.Handle, data, firstPicture, pictures.Length, &place);
            SetShader(paint.Handle, shader);
            ReleaseShader(shader);
            ReleaseData(data);
        }
        ReleaseShader(pictures[0]);
        ReleaseImage(image);
    }

    [LibraryImport(Library, EntryPoint = "sk_surface_new_image_snapshot")]
    private static partial nint Snapshot(nint surface);

    [LibraryImport(Library, EntryPoint = "sk_image_make_shader")]
    private static partial nint ShaderOf(nint image, SKShaderTileMode across, SKShaderTileMode down, void* sampling, void* matrix);

    [LibraryImport(Library, EntryPoint = "sk_data_new_with_copy")]
    private static partial nint Copy(void* bytes, nint length);

    [LibraryImport(Library, EntryPoint = "sk_runtimeeffect_make_shader")]
    private static partial nint Make(nint effect, nint numbers, void* pictures, nint count, void* matrix);

    [LibraryImport(Library, EntryPoint = "sk_paint_set_shader")]
    private static partial void SetShader(nint paint, nint shader);

    [LibraryImport(Library, EntryPoint = "sk_shader_unref")]
    private static partial void ReleaseShader(nint shader);

    [LibraryImport(Library, EntryPoint = "sk_data_unref")]
    private static partial void ReleaseData(nint data);

    [LibraryImport(Library, EntryPoint = "sk_image_unref")]
    private static partial void ReleaseImage(nint image);
}
