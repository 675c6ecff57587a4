namespace Ostrel.Sky;

/// <summary>Icon templates in three sizes, by the key of a kind of object or event. Each holds a sprite.</summary>
public sealed class TypeIconLoader(IReadOnlyDictionary<string, string> icons)
{
    // Points: for the tabs that lead back, beside words, and in the corners of a day.
    private const float Large = 20, Medium = 24, Small = 22;

    private readonly Dictionary<(string, float), Template?> _templates = [];

    /// <summary>By the keys of objects.</summary>
    public static TypeIconLoader Objects { get; } = new(TypeIcons.Objects);

    /// <summary>By the names of the kinds of events.</summary>
    public static TypeIconLoader Events { get; } = new(TypeIcons.Events);

    public Template? GetLargeTypeIconTemplate(string? key) => Find(key, Large);
    public Template? GetMediumTypeIconTemplate(string? key) => Find(key, Medium);
    public Template? GetSmallTypeIconTemplate(string? key) => Find(key, Small);

    /// <summary>One icon of the interface.</summary>
    internal static Template TemplateOf(string icon, float size) => new(icon, root => root.Add<Sprite>(sprite =>
    {
        sprite.ShowIcon(icon);
        (sprite.DesignSize, sprite.colorTag, sprite.roundPixel) = (new(size), "IconColor", true);
    }));

    private Template? Find(string? key, float size)
    {
        if (key == null)
            return null;
        if (!_templates.TryGetValue((key, size), out var template))
            _templates[(key, size)] = template = icons.TryGetValue(key, out var icon) ? TemplateOf(icon, size) : null;
        return template;
    }
}
