using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>An event or an object in the list of a card: its icon, its name, and a line about it.</summary>
public sealed class SharingRow : Control
{
    // From the template.
    public CompositeIcon Icon { get; set; } = null!;
    public SpriteText NameText { get; set; } = null!;
    public SpriteText DetailText { get; set; } = null!;

    /// <summary>Its texts aren't cut.</summary>
    public bool HasRoom => Fits(NameText) && Fits(DetailText);

    public void Show(SkyObject obj)
    {
        var (names, size) = (ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!, Icon.DesignSize);
        Show(names.GetTitle(obj) ?? "", obj.Comment(names, false) ?? "",
            new(size.X, size.Y, [new(size.X, size.Y, CompositeIcon.REPLACEABLE_PATH, 0, 0)]) { SavedObject = obj });
        if (HasRoom)
            return;

        // A long name, such as a comet's with three discoverers, takes both lines.
        DetailText.SceneObject.Active = false;
        (NameText.Multiline, NameText.DesignSize) = (true, NameText.DesignSize with { Y = DesignSize.Y - (2 * NameText.BorderMax.Y) });
    }

    /// <param name="e">The event.</param>
    /// <param name="now">Place, and the moment that is shown.</param>
    /// <param name="mark">Stands behind the time.</param>
    /// <param name="isDayKnown">It happens on the day that the card names.</param>
    /// <param name="isDayEnough">Of what can be seen for days around its moment only the day is told.</param>
    public void Show(CalendarEvent e, SkyParams now, string mark = "", bool isDayKnown = false, bool isDayEnough = false) =>
        Show(new DataFormatter(ServiceInitializer.Instance<ISkyObjectsInfoProvider>()).FormatEventFullName(e),
            When(e, now, mark.Length > 0 ? " · " + mark : "", isDayKnown, isDayEnough),
            ServiceInitializer.Instance<IIconInfoProvider>()?.GetIconInfo(e, ServiceInitializer.Instance<IObjects>(), now));

    private void Show(string name, string detail, IconInfo? picture)
    {
        (NameText.Text, DetailText.Text) = (name, detail);
        Icon.Init(picture);

        // Its parts are new, and would be in colour at night.
        UIUtils.ChangeStyleRecursively(Icon.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    private bool Fits(SpriteText text) => text.GetTextWidthForCharacterSize(text.Text, text.MinCharacterSize) <=
        (DesignSize.X * (BaseSharing.DefaultFrameSize - (2 * CardTemplates.Side))) - text.BorderMin.X;

    private string When(CalendarEvent e, SkyParams now, string mark, bool isDayKnown, bool isDayEnough)
    {
        var (range, prefix) = (DoubleRange.CreateFromBounds(e.StartDate, e.EndDate), "");
        if (e.IsToldByPlace() && now.Location != null && SkyCoreBase.Navigator is { } navigator)
        {
            var here = EventsHere.Of(e, now, navigator);
            if (!here.IsSeen && e.Type.DependsOnPlace())
                return Localization.Localize("SHARING_EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION", "share") + mark;
            if (here.Moon == MoonEclipseHere.HalfShadow)
                return Localization.Localize("HALF_SHADOW_HERE") + mark;
            range = here.Told;

            // Its name tells what is seen elsewhere.
            if (here.Covered != null || here.Moon == MoonEclipseHere.Partial)
                prefix = Localization.Localize("SHARING_LOCAL_TIME_PARTIAL", "share") + " ";
        }

        var told = e.Type.Kind().Told;
        var isDayOnly = told == EventTold.Days || (isDayEnough && told == EventTold.MomentOrDay);
        if (!isDayKnown)
            return TimePhraseFactory.EventCardSharingPhrase(range, now, isDayOnly, prefix, isYearKnown: true) + mark;

        // Shorter and shorter until it fits.
        foreach (var (compact, compactTag) in (ReadOnlySpan<(bool, bool)>)[(false, false), (true, false), (true, true)])
        {
            DetailText.Text = prefix + TimePhraseFactory.EventCellDateSharingPhrase(range.Low, range.High, now, isDayOnly, compact, compactTag).Text + mark;
            if (Fits(DetailText))
                break;
        }
        return DetailText.Text;
    }
}
