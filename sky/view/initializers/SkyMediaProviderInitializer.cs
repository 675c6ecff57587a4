using Ostrel.Sky;
using Ostrel.Sky.Media;

namespace Ostrel.NoctovaPro.Info;

/// <summary>Tells which pictures of objects and events the program shows.</summary>
public sealed class SkyMediaProviderInitializer
{
    public SkyMediaProviderInitializer()
    {
        if (ServiceInitializer.Instance<ISkyMediaProvider>() is not { } media)
            return;
        media.SkyObjectMediaTypes = [SkyObjectMediaType.InfoCard, SkyObjectMediaType.Hint, SkyObjectMediaType.Sky];
        media.CalendarEventMediaTypes = [CalendarEventMediaType.InfoCard, CalendarEventMediaType.Scheme,
            CalendarEventMediaType.Map, CalendarEventMediaType.MapOverlay];
    }
}
