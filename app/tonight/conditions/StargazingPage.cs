/*
 * Turns the condition of a night into a figure with its bar and into rows of name and value.
 * SetCondition writes the texts and marks them as not yet fitted; the next OnLayout then finds one
 * letter size for all rows. The static helpers return null for what isn't known, and SetCondition
 * puts the word for unknown in its place.
 */
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>How good the night is, in one figure, and what makes it so.</summary>
public sealed class StargazingPage : Control
{
    /// <summary>
    /// Matched by position with Rows and with the values in SetCondition, so all three have to keep
    /// one order.
    /// </summary>
    private static readonly string[] _descriptions = ["NIGHT", "MOON_PHASE", "LIGHT_POLLUTION", "CLOUDINESS"];

    // Of a row, in pixels, when both texts were last fitted into it.
    private float _judgedWidth;
    private bool _contentReset;

    // From the template.
    public IndexControl IndexControl { get; set; } = null!;

    /// <summary>What the figure takes for granted.</summary>
    public SpriteText ConditionText { get; set; } = null!;
    public StargazingInfoItem[] Rows { get; set; } = [];

    /// <summary>
    /// Null is allowed: the figure is hidden, its index goes to 0, and the rows read as unknown.
    /// </summary>
    public void SetCondition(IStargazingCondition? condition)
    {
        _contentReset = true;
        IndexControl.SetActive(condition?.Index != null);
        IndexControl.Index = condition?.Index ?? 0;
        ConditionText.SetActive(condition is { Cloudiness: null, Index: > 0 });
        var unknown = Localization.Localize("CONDITION_UNKNOWN");
        ReadOnlySpan<string?> means = [Night(condition), Moon(condition), LightPollution(condition), Percent(condition?.Cloudiness)];
        for (var i = 0; i < Rows.Length; i++)
            (Rows[i].Description, Rows[i].Mean) = (Localization.Localize(_descriptions[i]), means[i] ?? "– " + unknown);
    }

    /// <summary>
    /// Fits anew when the texts or the width have changed. The smallest of the rows' sizes goes to
    /// all of them: 16, 14, 15 and 16 become 14.
    /// </summary>
    public override void OnLayout()
    {
        base.OnLayout();

        // The rows follow the page, so a new width is known with the next layout.
        var width = Rows is [var first, ..] ? first.PixelSize.X : 0;
        if (!_contentReset && width == _judgedWidth)
            return;
        (_contentReset, _judgedWidth) = (false, width);
        var letters = Rows.Length > 0 ? Rows.Min(static row => row.FittingSize()) : 0;
        foreach (var row in Rows)
            row.Fit(letters);
    }

    /// <summary>
    /// Known times win over the polar cases, and a night with neither counts as unknown. Both ends
    /// are needed, since the text names a span.
    /// </summary>
    private static string? Night(IStargazingCondition? condition) => condition switch
    {
        null => null,
        { NightBegin.Jd: > 0, NightEnd.Jd: > 0 } => Localization.Localize("TIME_TIME")
            .Replace("%{RT_TIME1}", Time(condition.NightBegin), StringComparison.Ordinal)
            .Replace("%{RT_TIME2}", Time(condition.NightEnd), StringComparison.Ordinal),
        { Polar: Polar.Day } => Localization.Localize("POLAR_DAY"),
        { Polar: Polar.Night } => Localization.Localize("POLAR_NIGHT"),
        _ => null,
    };

    private static string? Moon(IStargazingCondition? condition) => condition == null ? null
        : $"{DataFormatter.MoonPhaseName(condition.MoonPhase)} ({Percent(condition.MoonIllumination)})";

    // An estimate is good to a tenth.
    private static string? LightPollution(IStargazingCondition? condition) =>
        condition is { IsLightPollutionEstimated: true, LightPollution: { } estimate }
            ? "≈ " + Percent(Math.Round(estimate, 1)) : Percent(condition?.LightPollution);

    private static string? Percent(double? share) => share is { } known ? FormatUtils.FormatPercent(known) : null;

    private static string Time(SkyParams moment) =>
        AstroDateFormatter.FormatTime(new AstroDate(moment.Jd, moment.TimeZone ?? AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Short);
}
