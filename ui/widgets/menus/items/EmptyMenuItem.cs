using System.Globalization;

namespace Ostrel;

/// <summary>A gap between rows. A negative height makes it fill what the list leaves free, and so puts the rows after it at the lower end.</summary>
public sealed class EmptyMenuItem(string? height, string? templateName) : MenuItem(templateName ?? "ListItemEmpty")
{
    private readonly float _height = float.TryParse(height, NumberStyles.Float, CultureInfo.InvariantCulture, out var points) ? points : 0;

    public override string Name => "Empty";

    /// <summary>Hidden ones keep it.</summary>
    public override float Space => _height;

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder) { }
}
