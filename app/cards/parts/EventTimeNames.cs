using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What stands before an event's own time, so that nobody takes it for the hours in which it is seen here.</summary>
internal static class EventTimeNames
{
    public static string Peak => Localization.Localize("METEOR_PEAK_TAG_NAME", "infotags") + FormatUtils.Colon;

    /// <summary>What has days or hours all over the Earth has no exact moment.</summary>
    public static string Of(IEventInfoProvider provider, string everywhere, string moment) => provider.CurrentEvent.Type == CalendarEventType.MeteorShowerPeak
        ? Peak : (provider.IsDayOnly || provider.CurrentEvent.Type.DependsOnPlace() ? everywhere : moment) + FormatUtils.WordSeparator;
}
