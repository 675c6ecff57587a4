using Ostrel.Service.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

/// <summary>The registry of the running sky: a table for each kind, filled from the catalogue and kept current.</summary>
public sealed partial class Objects : SimpleObjects, IDisposable
{
    private readonly SkyObjectsDataProvider _provider;

    public Objects()
    {
        ServiceInitializer.RegisterInstance(_ways);
        SatellitesLoader = new NxProSatelliteLoader(ServiceInitializer.Instance<Ostrel.Service.Core.IBaseServiceStates>());
        _provider = ServiceInitializer.Instance<SkyObjectsDataProvider>() ?? new SkyObjectsDataProvider();
        _provider.StarBeyondDatabase = DeepStarTiles.Record;
        if (ServiceInitializer.Instance<Ostrel.Service.IUpdateManager>() is { } updates)
            updates.HourPassed += OnHourPassed;
        else
            Log.Error("BaseObjects: IUpdateManager doesn't exist");
    }

    public override void Initialize()
    {
        base.Initialize();
        if (Engine.IsWatched)
            Dispatcher.Instance?.Run(BendWaysAfterStart());

        // Without a server nothing can have changed since the tables were read, a moment ago.
        if (ServiceInitializer.Instance<IBaseServiceStates>()?.HasServer(RequestType.Main) == true)
            RequestUpdate();
    }

    public void Dispose() => _ways.Cancel();

    /// <summary>A star that isn't among the main ones comes from the catalogue and stays outside.</summary>
    public override SkyObject? SkyObject(SkyObjectType type, int id) =>
        base.SkyObject(type, id) ?? (type == SkyObjectType.Star ? _provider.Get<Ostrel.Sky.Data.Star>((type, id))?.Convert() : null);

    public override IEnumerable<SolarObject> SolarObjects() =>
        ((SkyObjectType[])[SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet]).SelectMany(SkyObjects<SolarObject>);

    /// <summary>Gives a satellite the elements of another time, as a photo has kept them.</summary>
    public bool UpdateSatelliteData(SkyObjectType type, int id, Ostrel.Sky.Data.Tle tle)
    {
        if (SkyObject(type, id) is not Satellite satellite || tle is not { Line1: { } line1, Line2: { } line2 } || Earth == null)
            return false;
        satellite.UpdateData(satellite.Name, line1, line2, Earth, tle.MinJd, tle.MaxJd);
        return true;
    }

    /// <summary>The same for an asteroid, a dwarf planet or a comet.</summary>
    public bool UpdateSmallSolarObject(SkyObjectType type, int id, Ephemeris ephemeris)
    {
        if (SkyObject(type, id) is not SmallSolarObject body || Sun == null
            || SolarConstructor.BodyMathOf(type, ephemeris, Sun.Orbits[0].BodyMath) is not { } model)
            return false;
        if (_ways.Of(type, id, ephemeris) is { } way)
            body.Bend(way, SolarConstructor.BentBodyMath(type, way, Sun.Orbits[0].BodyMath));
        else
            body.UpdateData(ephemeris, model);
        return true;
    }
}
