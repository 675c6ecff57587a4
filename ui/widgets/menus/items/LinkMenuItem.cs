/*
 * Joins up to three localized texts into one title, with the middle one coloured as a link. The
 * constructor fills in the placeholders once, so only the colour can change later: Update compares
 * it with the style's and builds the title again when it differs. A press passes the address to
 * the controller's OpenUrl action.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>A text with a coloured link; pressing the row opens its address.</summary>
public class LinkMenuItem : MenuItem
{
    // This text has the version of the program above it.
    private const string FirstCredit = "HELP_CREDITS_OSTREL_LABEL1";

    private readonly string? _name;
    private readonly string _beforeLink;
    private readonly string _link;
    private readonly string _afterLink;
    private readonly string? _url;
    private readonly string _linkColorTag;
    private Color _color;

    public LinkMenuItem(string? name, string? beforeLink, string? link, string? afterLink, string? url, string? linkColorTag, string? templateName)
        : base(templateName ?? "ListItemLink")
    {
        (_name, _url, _linkColorTag) = (name, url, linkColorTag ?? "MainInterface");
        _beforeLink = Localize(beforeLink);
        // The key as given is compared, not its translation. That one text gets the version in
        // front, while others get it only where they have the placeholder.
        _beforeLink = beforeLink == FirstCredit ? Version + _beforeLink : _beforeLink.Replace("%{RT_COMMON_VERSION}", Version, StringComparison.Ordinal);
        _link = Localize(link);
        _afterLink = ProductNameIdentifier.ReplaceAppName(Localize(afterLink))
            .Replace("%{RT_YEAR}", WallClock.Utc.ToLocalTime().Year.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
    }

    public override string Name => string.IsNullOrEmpty(_name) ? "Credits" : _name;
    public override float Space => OwnHeight();

    /// <summary>
    /// Math.Min lets a hash shorter than eight characters through whole, where a fixed cut would
    /// throw.
    /// </summary>
    private static string Version => Localization.Localize("COMMON_VERSION", "common")
        .Replace("%{RT_VERSION}", $"{Versions.Version} {Versions.GitHash[..Math.Min(8, Versions.GitHash.Length)]}\n", StringComparison.Ordinal);

    public override void Update(IMenuController controller, SceneObject parent)
    {
        var color = Styles.Instance.ColorByKey(_linkColorTag);
        if (color == _color)
            return;
        _color = color;
        Row?.Title = BuildText();
    }

    /// <summary>The three parts, each after a space unless it is the first or empty.</summary>
    public virtual string BuildText()
    {
        var text = _beforeLink;
        // Only the first six characters of the colour go into the tag, so Hex must give at least
        // that many.
        Append(_link.Length == 0 ? "" : $"<color=#{_color.Hex()[..6]}>{_link}</color>");
        Append(_afterLink);
        return text;

        void Append(string part)
        {
            // "See" and "here" become "See here", but after a text that ends in a line break the
            // part starts the new line without a space.
            if (part.Length > 0)
                text = text.Length == 0 || text[^1] == '\n' ? text + part : $"{text} {part}";
        }
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        // Without an address there is nothing to open, so the row takes no presses.
        if (string.IsNullOrEmpty(_url))
            row.MouseControl = false;
        else
            row.OnButtonClick = _ => controller.PerformAction("OpenUrl", _url);
        row.Title = BuildText();
    }
}
