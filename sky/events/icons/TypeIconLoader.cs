using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Icon templates in three sizes, by the key of a kind of object or event. Each holds a sprite.</summary>
public sealed class TypeIconLoader(IReadOnlyDictionary<string, string> icons)
{
    // Points: for the tabs that lead back, beside words, and in the corners of a day.
    private const float Large = 20, Medium = 24, Small = 22;

    private readonly Dictionary<(string, float, int), Template?> _templates = [];

    /// <summary>By the keys of objects.</summary>
    public static TypeIconLoader Objects { get; } = new(TypeIcons.Objects);

    /// <summary>By the names of the kinds of events.</summary>
    public static TypeIconLoader Events { get; } = new(TypeIcons.Events);

    /// <param name="key">Of the kind.</param>
    /// <param name="turn">Radians, to the left.</param>
    public Template? GetLargeTypeIconTemplate(string? key, double turn = 0) => Find(key, Large, turn);

    /// <inheritdoc cref="GetLargeTypeIconTemplate"/>
    public Template? GetMediumTypeIconTemplate(string? key, double turn = 0) => Find(key, Medium, turn);
    public Template? GetSmallTypeIconTemplate(string? key) => Find(key, Small, turn: 0);

    /// <summary>One icon of the interface.</summary>
    internal static Template TemplateOf(string icon, float size, int turnDegrees = 0) => new(icon, root =>
    {
        root.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(turnDegrees));
        root.Add<Sprite>(sprite =>
        {
            sprite.ShowIcon(icon);
            (sprite.DesignSize, sprite.ColorTag, sprite.RoundPixel) = (new(size), "IconColor", true);
        });
    });

    private Template? Find(string? key, float size, double turn)
    {
        if (key == null)
            return null;

        // Nobody sees less than a degree, and so there are few of them.
        var degrees = (int)Math.Round(double.RadiansToDegrees(turn));
        if (!_templates.TryGetValue((key, size, degrees), out var template))
            _templates[(key, size, degrees)] = template = icons.TryGetValue(key, out var icon) ? TemplateOf(icon, size, degrees) : null;
        return template;
    }
}
