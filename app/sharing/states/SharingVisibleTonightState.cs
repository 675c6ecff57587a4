using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What can be seen tonight.</summary>
public sealed class SharingVisibleTonightState(IReadOnlyList<CalendarEvent>? events, IReadOnlyList<SkyObject>? objects, SkyParams param,
    VisibleTonightParams? visibleTonightParams) : BaseSharingState<SharingVisibleTonight>(param, SharingTypes.VisibleTonight)
{
    public IReadOnlyList<CalendarEvent>? Events { get; } = events;
    public IReadOnlyList<SkyObject>? Objects { get; } = objects;
    public VisibleTonightParams? VisibleTonightParams { get; set; } = visibleTonightParams;

    /// <summary>Why there is nothing to show, if it is known.</summary>
    public string? WhyEmpty { get; init; }
}
