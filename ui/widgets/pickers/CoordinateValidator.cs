using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>Reads the fields of one coordinate while they are typed, and colours those that can't be used.</summary>
public abstract partial class CoordinateValidator : Component
{
    /// <summary>After each look at the fields.</summary>
    public event Action? TextChanged;

    // Keys of the style sheet.
    public string DefaultColor { get; set; } = "ButtonColor";
    public string ValidColor { get; set; } = "ButtonColor";
    public string NonValidColor { get; set; } = "AlertRequiredField";
    public string PlaceholderValidColor { get; set; } = "SecondaryTextColor";
    public string PlaceholderNonValidColor { get; set; } = "SecondaryTextColor";

    public CoordinateField[] Fields { get; set; } = [];

    public abstract bool IsValid { get; }
    public abstract bool IsEmpty { get; }
    public abstract double? ParseResult { get; }

    /// <summary>Looks at the fields as they are now.</summary>
    public void Validate()
    {
        Read();
        Show();
    }

    /// <summary>The same, and tells nobody.</summary>
    public void Read()
    {
        foreach (var field in Fields)
            Read(field, field.EditText.Text);
    }

    /// <summary>An optional minus, digits, and a point or comma unless it must be whole.</summary>
    public static double? Parse(string? text, bool isInt) =>
        (isInt ? IntMask() : FloatMask()).IsMatch(text ?? "")
            && double.TryParse(text?.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;

    protected override void OnCreate()
    {
        foreach (var field in Fields)
        {
            field.EditText.OnTextChanged = (_, text) =>
            {
                Read(field, text);
                Show();
            };
        }
    }

    protected virtual void Read(CoordinateField field, string text) =>
        (field.ParseResult, field.IsEmpty) = (Parse(text, Fields.Length > 1 && field.Type != CoordinateType.Seconds), text.Length == 0);

    /// <summary>For rules that need all fields.</summary>
    protected virtual void ValidAndEmptyCheck() { }

    protected void Colorize(CoordinateField field, bool isValid, bool isEmpty)
    {
        field.Substrate?.ColorTag = isEmpty ? DefaultColor : isValid ? ValidColor : NonValidColor;
        field.Placeholder?.ColorTag = isValid ? PlaceholderValidColor : PlaceholderNonValidColor;
    }

    private void Show()
    {
        foreach (var field in Fields)
            Colorize(field, field.IsValid, field.IsEmpty);
        ValidAndEmptyCheck();
        UIUtils.ColorizeRecursively(SceneObject, Styles.Instance.ColorByKey);
        TextChanged?.Invoke();
    }

    [GeneratedRegex("^-?[0-9]*$")]
    private static partial Regex IntMask();

    [GeneratedRegex("^-?[0-9]*[.,]?[0-9]*$")]
    private static partial Regex FloatMask();
}
