/*
 * Fills a row with the localized text, putting the current year in place of its placeholder.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>A line with the present year.</summary>
public sealed class CopyrightMenuItem(string? text, string? templateName) : MenuItem(templateName ?? "ListItemCopyright")
{
    public override string Name => "Copyright";
    public override float Space => OwnHeight();

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        // The time is made local first, so the year changes at the user's midnight.
        row.Title = Localize(text).Replace("%{RT_YEAR}", WallClock.Utc.ToLocalTime().Year.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
        row.MouseControl = false;
    }
}
