namespace Ostrel.Sky;

/// <summary>The present moment and place, whenever they are asked for.</summary>
public sealed class SkyParamsProvider(ITimeProvider timeProvider, ILocationProvider locationProvider)
{
    public SkyParams Current => At(timeProvider.Jd);
    public SkyParams Now => At(timeProvider.NowJd);
    public SkyParams StartOfDay => At(timeProvider.StartOfDay);

    private SkyParams At(double jd) => new(jd, locationProvider.CurrentLocation, locationProvider.TimeZone);
}
