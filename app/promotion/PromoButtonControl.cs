/*
 * Offers another program on the card of an eclipse. Init picks the program for an event and
 * decides whether the block is there at all; a click later reads the program and event that Init
 * stored, and opens either the program at that event or its market page. The block is active only
 * with both IsShown and a program, so the setter and Init each work it out from the two.
 */
using System.Globalization;
using Ostrel.Service.Links;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>On the card of an eclipse: the way to the maker's program for eclipses, where the catalogue has one.</summary>
public sealed class PromoButtonControl : Control
{
    private const string Scheme = "eclipse";
    private const string Category = "PromoButton";

    private AppInfo? _app;
    private CalendarEvent? _event;

    // From the template.
    public Button Button { get; set; } = null!;
    public AppPicture Picture { get; set; } = null!;

    /// <summary>The card shows its block elsewhere when not.</summary>
    public bool IsShown
    {
        get;
        set
        {
            field = value;
            SceneObject.Active = value && _app != null;
        }
    } = true;

    /// <summary>Points; nothing where there is nothing to offer.</summary>
    public float Height => _app == null ? 0 : DesignSize.Y;

    public void Init(CalendarEvent calendarEvent)
    {
        _event = calendarEvent;
        // Null for an event that is no eclipse, for a scheme without a program, and for a program
        // that is neither installed nor has a market page; Height is then 0.
        _app = calendarEvent.Type.IsEclipse() && AppIds.Instance.AppByURLScheme(Scheme) is { } app && (app.IsInstalled || Market.HasPage(app.Name))
            ? app : null;
        SceneObject.Active = IsShown && _app != null;
        if (_app == null)
            return;
        Button.SetTitle(Localization.Localize("GET_PROMO_TAG").Replace("%{RT_PROMO_APP_NAME}", _app.Title ?? _app.Name, StringComparison.Ordinal));
        Picture.Show(_app);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Button.OnButtonClick = _ => Open();
    }

    private void Open()
    {
        if (_app is not { } app || _event is not { } e)
            return;
        if (app.IsInstalled)
        {
            // The invariant culture keeps the decimal point in the link whatever the user's
            // language is. jd is the middle of the event: a start of 10.0 and an end of 10.5 give
            // 10.25.
            var link = string.Create(CultureInfo.InvariantCulture, $"{app.FormattedScheme}event/eventId={e.Id}&jd={(e.StartDate + e.EndDate) * 0.5}");
            Analytics.LogEvent(Category, "OpenURL", new Dictionary<string, string?> { ["URL"] = link });
            OpenURLManager.OpenURL(link);
        }
        else
        {
            Analytics.LogEvent(Category, "OpenMarket", new Dictionary<string, string?> { ["Info"] = app.Name });
            Market.OpenMarket(app.Name, showInsideApp: true);
        }
    }
}
