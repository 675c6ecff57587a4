using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>Says in two lines when an event happens: here, and everywhere. Each time is a link to its moment.</summary>
public sealed class AppearanceControl : Control
{
    private const string PrefixColor = "InfoCardEventAppearanceTitleTextColor";

    private IEventInfoProvider? _provider;
    private SkyParams _localParam;

    // From the template.
    public IndexedHrefText TimeText1 { get; set; } = null!;
    public IndexedHrefText TimeText2 { get; set; } = null!;

    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }

    /// <summary>Points.</summary>
    public float Height => (TimeText1.SceneObject.Active ? HeightOf(TimeText1) : 0) + HeightOf(TimeText2);

    /// <param name="localParam">The present, from which days are named.</param>
    public void InitTimeText(IEventInfoProvider provider, SkyParams localParam)
    {
        (_provider, _localParam) = (provider, localParam);
        var (global, local) = (provider.GlobalTime, provider.LocalTime);
        var peak = provider.CurrentEvent.Type == CalendarEventType.MeteorShower && provider.RelatedEvents is [var first, ..] ? first : null;

        // An event that is seen whole has its own bounds, but for what was rounded on the way.
        var isWhole = local is { } seen && Math.Abs(seen.Low - global.Low) <= Second && Math.Abs(seen.High - global.High) <= Second;
        TimeText1.SceneObject.Active = !isWhole || peak != null;
        if (provider.CurrentEvent.ConcernsOnlyEarth())
        {
            TimeText1.SceneObject.Active = false;
            Show(TimeText2, global, GlobalPrefix());
            return;
        }

        if (local is not { } here)
        {
            Show(TimeText1, global, GlobalPrefix());
            Clear(TimeText2, Localization.Localize("EVENT_NOT_VISIBLE_IN_CURRENT_LOCATION"));
            return;
        }

        var localPrefix = Localization.Localize("LOCAL_TIME") + FormatUtils.WordSeparator;
        Show(TimeText1.SceneObject.Active ? TimeText1 : TimeText2, here, localPrefix, isHere: true);
        if (peak != null)
            Show(TimeText2, new(peak.StartDate, peak.EndDate - peak.StartDate), EventTimeNames.Peak);
        else if (!isWhole)
            Show(TimeText2, global, GlobalPrefix());

        string GlobalPrefix() => EventTimeNames.Of(provider, Localization.Localize("GLOBAL_TIME"), Localization.Localize("EVENT_TIME_VISIBILITY"));

        void Show(IndexedHrefText line, DoubleRange range, string prefix, bool isHere = false)
        {
            var phrase = TimePhraseFactory.EventCardPhrase(range, localParam, provider.IsDayOnly, prefix, PrefixColor, compactTag: false);
            var more = isHere ? TimePhraseFactory.EclipseHerePhrase(provider.Here, localParam, phrase.ParamByIndex.Length) : null;
            SkyParams[] moments = [.. phrase.ParamByIndex, .. more?.ParamByIndex ?? []];
            line.Text = more is { } next ? phrase.Text + "\n" + next.Text : phrase.Text;
            line.IndexedHrefClicked = (_, index) => EventTimeClicked?.Invoke(provider.CurrentEvent, moments[index]);
            line.IndexedHrefLongPressed = (_, index) => EventTimeLongPressed?.Invoke(provider.CurrentEvent, moments[index]);
        }
    }

    public override void OnLayout()
    {
        base.OnLayout();
        TimeText2.BorderMax = TimeText2.BorderMax with { Y = TimeText1.SceneObject.Active ? HeightOf(TimeText1) : 0 };
        DesignSize = DesignSize with { Y = Height };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Styles.Instance.OnModeChanged += Recolor;

        // In a narrow window it is filled long before it comes alive.
        Recolor();
    }

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= Recolor;
        base.OnDestroy();
    }

    /// <summary>The colour of the words before a time stands within the text.</summary>
    private void Recolor()
    {
        if (_provider is { } provider)
            InitTimeText(provider, _localParam);
    }

    private static float HeightOf(SpriteText line) => line.DesignSize.Y + line.BorderMin.Y;

    private static void Clear(IndexedHrefText line, string text)
    {
        line.Text = text;
        (line.IndexedHrefClicked, line.IndexedHrefLongPressed) = (null, null);
    }
}
