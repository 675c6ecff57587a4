/*
 * Turns one entry of a menu's file into the row object that its type names. The values are read up
 * front by the helpers below, which give null, false or a gap for what has the wrong form instead
 * of failing. The row is only constructed here; ListDescription calls Init on it right afterwards,
 * before the next entry is read.
 */
namespace Ostrel;

// From an entry of the menu's file to a row.
public abstract partial class MenuControllerBase
{
    /// <summary>
    /// A derived controller can override this to add kinds of its own and pass the rest on to the
    /// base.
    /// </summary>
    public virtual IMenuItem? CreateItem(Dictionary<string, object?> entry)
    {
        // Read for every kind, whether its row uses them or not; a missing key gives null. Numbers
        // give null as well, so an "empty" entry needs its height as the text "12", not as the
        // number 12.
        var (text, name, icon, template) = (GetString(entry, "text"), GetString(entry, "name"), GetString(entry, "icon"), GetString(entry, "templateName"));
        // Bundles what a press does; of the kinds below, only "item", "itemAlternateIcons" and
        // "language" take it.
        var press = new MenuPress(GetString(entry, "button"), GetString(entry, "action"), GetString(entry, "parameter"));
        var (comment, description, color) = (GetString(entry, "comment"), GetString(entry, "description"), GetString(entry, "textColorTag"));
        // Case matters in the type. An unknown or missing one gives null, which ListDescription
        // leaves out without a report, so a misspelt type shows up only as an absent row.
        return GetString(entry, "type") switch
        {
            // Here alone the comment is called a description.
            "item" => new SimpleMenuItem(text, color, description, icon, press, template),
            "itemAlternateIcons" => new AlternateIconsMenuItem(text, comment, color, icon, press, template),
            "switcher" => new SwitcherMenuItem(text, name, comment, description, icon, template),
            "slider" => new SliderMenuItem(name, template),
            "rangeSlider" => new RangeSliderMenuItem(name, template),
            "tabControl" => new TabControlMenuItem(name, template),
            "nestedList" => new NestedListMenuItem(name, GetStringArray(entry, "items"), description, template),
            "text" => new TextMenuItem(name, text, template),
            "link" => new LinkMenuItem(name, GetString(entry, "beforeLink"), GetString(entry, "link"),
                GetString(entry, "afterLink"), GetString(entry, "url"), GetString(entry, "linkColorTag"), template),
            "web" => new WebMenuItem(GetString(entry, "url"), name, GetBool(entry, "local"), GetBool(entry, "request"), template),
            "empty" => new EmptyMenuItem(GetString(entry, "height"), template),
            "copyright" => new CopyrightMenuItem(text, template),
            "language" => new LanguageMenuItem(text, press, template),
            "location" => new LocationMenuItem(template),
            "reminder" => new ReminderMenuItem(icon, template),
            "appItem" => AppMenuItem.Make(GetString(entry, "index"), template),
            "rateItem" => new RateMenuItem(text, color, template),
            _ => null,
        };
    }

    /// <summary>None for anything but a text.</summary>
    protected static string? GetString(Dictionary<string, object?> entry, string key) => entry.GetValueOrDefault(key) as string;

    /// <summary>Also from texts and numbers; false for what can't be read.</summary>
    protected static bool GetBool(Dictionary<string, object?> entry, string key) => entry.GetValueOrDefault(key) switch
    {
        bool value => value,
        string text => bool.TryParse(text, out var value) && value,
        long number => number != 0,
        double number => number != 0,
        _ => false,
    };

    /// <summary>What isn't a text leaves a gap.</summary>
    protected static string?[] GetStringArray(Dictionary<string, object?> entry, string key) =>
        entry.GetValueOrDefault(key) is List<object?> list ? [.. list.Select(value => value as string)] : [];
}
