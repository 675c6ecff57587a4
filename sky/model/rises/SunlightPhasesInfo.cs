using System.Text;

namespace Ostrel.Sky;

/// <summary>The phases of one day.</summary>
public sealed class SunlightPhasesInfo
{
    private readonly SunlightPhaseTime?[] _times = new SunlightPhaseTime?[Enum.GetValues<SunlightPhase>().Length];

    public SunlightPhaseTime? this[SunlightPhase phase] => _times[(int)phase];

    public void Add(SunlightPhase phase, double start, double end) => _times[(int)phase] = new(start, end);

    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var phase in Enum.GetValues<SunlightPhase>())
        {
            var time = this[phase];
            text.Append($"{phase}\nstart = {Clock(time?.StartDate)},end = {Clock(time?.EndDate)},dur = {time?.DurationTimeSpan ?? TimeSpan.Zero}\n");
        }
        return text.ToString();

        static string Clock(double? jd) =>
            jd is { } date ? AstroDateFormatter.FormatTime(new(date, AstronomyTimeZoneInfo.Utc), DateTimeFormatterStyle.Short) : "-";
    }
}
