/*
 * Copies the height of an image's box into a named material parameter. Created checks the name
 * once and leaves the outcome in noParameterFound; Enabled writes the height only after that check
 * has succeeded. A later change of height therefore reaches the material at the next enable.
 */
using System.Globalization;

namespace Vessick.Presentation;

/// <summary>Tells an image's material how high the image is.</summary>
public class PassImageHeightToShader : Component
{
    private const string textNoInput = "Please input the name of the parameter to receive the Image Height.";

    [Stored] public Image? image;
    [Stored] public string parameterName = "";

    /// <summary>What became of the parameter, for the designer.</summary>
    public string parameterNotes { get; private set; } = "";
    public bool noParameterFound { get; private set; } = true;
    public float imageHeight { get; private set; }

    protected override void Created() => SetParameterName();

    protected override void Enabled()
    {
        if (noParameterFound || image?.Material is not { } material)
            return;
        imageHeight = image.Box.Height;
        material.Set(parameterName, imageHeight);
    }

    private void SetParameterName()
    {
        noParameterFound = true;
        if (string.IsNullOrWhiteSpace(parameterName))
        {
            parameterNotes = textNoInput;
            return;
        }
        // The number serves only the notes. .NET seeds string hashes per process, so it differs
        // between runs.
        var propertyID = StringComparer.Ordinal.GetHashCode(parameterName);
        // A missing image or material makes the chain null, which also counts as not found.
        if (image?.Material?.Has(parameterName) != true)
        {
            parameterNotes = $"Could not find parameter '{parameterName}' (ID = {propertyID}).";
            return;
        }
        noParameterFound = false;
        imageHeight = image.Box.Height;
        parameterNotes = string.Create(CultureInfo.InvariantCulture, $"Parameter name '{parameterName}' (ID = {propertyID}) is set to receive Image Height ({imageHeight})");
    }
}
