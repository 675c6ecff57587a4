/*
 * Fills the registry's tables from the catalogue, in an order that follows what each kind needs.
 * Small bodies need the Sun, satellites need the Earth, and groups need their first satellite, so
 * planets come first and groups last. Deep sky objects depend on none of these and are built in a
 * task that is awaited near the end. The steps for small bodies and satellites are run again by
 * TakeIn whenever new elements arrive.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

public sealed partial class Objects
{
    // Satellites after the planets, for they circle the Earth.
    protected override void FillObjects()
    {
        // The largest table is made beside the others.
        var records = _provider.Get<Ostrel.Sky.Data.DeepSpace>(SkyObjectType.DeepSpace);
        // The task only returns its table. Storing it is left to the calling thread, which is
        // writing the other tables meanwhile.
        var deepSpace = Task.Run(() => Table(records.Select(DataExtensions.Convert)));
        Fill(SkyObjectType.Constellation, _provider.Get<Ostrel.Sky.Data.Constellation>(SkyObjectType.Constellation)
            .Select(DataExtensions.Convert).Where(IsAllowedToAdd));
        Fill(SkyObjectType.MeteorShower, _provider.Get<Ostrel.Sky.Data.MeteorShower>(SkyObjectType.MeteorShower).Select(DataExtensions.Convert));
        Fill(SkyObjectType.Star, _provider.Get<Ostrel.Sky.Data.Star>(SkyObjectType.Star).Select(DataExtensions.Convert));
        FillPlanets(SolarConstructor.CreateSolar(_provider.Get<Ostrel.Sky.Data.Planet>(SkyObjectType.Planet)));
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet])
            FillSmallSolarObjects(type);
        // Blocks until the task is done. An error in it is thrown here as itself, not wrapped in
        // an AggregateException.
        Tables[SkyObjectType.DeepSpace] = deepSpace.GetAwaiter().GetResult();
        FillSatellites();
        // Has to follow the satellites, because MakeGroup looks up the first satellite in this
        // registry. A group that doesn't find it is dropped by OfType.
        Fill(SkyObjectType.SatelliteGroup, _provider.Get<Ostrel.Sky.Data.SatelliteGroup>(SkyObjectType.SatelliteGroup).Select(MakeGroup).OfType<SkyObject>());
    }

    /// <summary>Pointers and the figures of themed sets stay outside.</summary>
    private static bool IsAllowedToAdd(SkyObject skyObj) => skyObj is not Constellation figure || figure.IsRegular || figure.IsAsterism;

    /// <summary>
    /// Without the Sun there is nothing to orbit, and the table stays as it was.
    /// </summary>
    private void FillSmallSolarObjects(SkyObjectType type)
    {
        if (Sun != null)
            Fill(type, SolarConstructor.CreateEllipticals(type, _provider, Sun));
    }

    /// <summary>
    /// Answers the objects that now stand in the table, for the caller to announce, or null without
    /// a loader.
    /// </summary>
    private List<SkyObject>? FillSatellites()
    {
        if (SatellitesLoader is not { } loader)
            return null;
        // The first call hands the loader the registry's own dictionary, so what the loader merges
        // later shows up here without copying.
        if (loader.ParentObject == null || loader.Satellites == null)
        {
            (loader.ParentObject, loader.Satellites) = (Earth, Tables[SkyObjectType.Satellite]);
            loader.InitialLoad();
        }
        _provider.Fetch(SkyObjectType.Satellite, force: true, returnFetched: false);
        // The spread runs the query to its end, so all merges are done before the list is
        // returned.
        return [.. _provider.Get<Ostrel.Sky.Data.Satellite>(SkyObjectType.Satellite)
            .Select(MakeSatellite).OfType<SkyObject>().Select(loader.MergeSatellite).OfType<SkyObject>()];
    }

    /// <summary>Null when its elements can't be used.</summary>
    private SkyObject? MakeSatellite(Ostrel.Sky.Data.Satellite record)
    {
        // Most elements are the same as an hour ago.
        if (Tables[SkyObjectType.Satellite].GetValueOrDefault(record.Id) is Satellite known && record.Tle is { } tle
            && (tle.Line1, tle.Line2, tle.MinJd, tle.MaxJd) == (known.Tle1, known.Tle2, known.MinJd, known.MaxJd)
            && record.Name == known.Name && (float)(record.IntrinsicMagnitude ?? Satellite.DEFAULT_STD_MAGNITUDE) == known.StdMagnitude)
            return known;
        // Reached for an unknown satellite, for a record without elements, or when a line, a date
        // limit, the name or the brightness differs.
        return Earth == null ? null : SatelliteFactory.Create(record, Earth);
    }

    /// <summary>Null without its first satellite.</summary>
    private SkyObject? MakeGroup(Ostrel.Sky.Data.SatelliteGroup record) => SatelliteFactory.CreateGroup(record, this);
}
