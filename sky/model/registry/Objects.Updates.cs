/*
 * Keeps the filled registry current. Each passing hour leads to a download, whose answer goes to
 * TakeIn: that reads small bodies and satellites anew and applies the other changes one by one.
 * Objects brought in through Merge are remembered in _merged, because a new reading of the
 * catalogue would otherwise lose them or replace them with its own.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

public sealed partial class Objects
{
    private const int HoursOfAFullUpdate = 24;

    private readonly List<SkyObject> _merged = [];
    private int _hours;

    public override void RequestUpdate() =>
        Ostrel.Sky.Data.SkyObjectsDataDownloader.Instance.DownloadAndSaveAll((_, _, feed) => TakeIn(feed?.SkyObjectsChanges));

    /// <summary>What is new here comes back after each new reading of its kind.</summary>
    public override SkyObject? Merge(SkyObject? skyObj)
    {
        // Read before the base call, which may put another object in this place.
        var before = skyObj == null ? null : Tables[skyObj.Type].GetValueOrDefault(skyObj.Id);
        var merged = base.Merge(skyObj);
        if (merged == null || merged == before)
            return merged;
        // The replaced object leaves the list, else the next reading could put it back over the
        // newer one.
        if (before != null)
            _merged.Remove(before);
        _merged.Add(merged);
        return merged;
    }

    private void OnHourPassed()
    {
        // Runs from 0 to 23 and starts at 0, so 23 hourly calls fetch only elements and the 24th
        // asks for everything.
        _hours = (_hours + 1) % HoursOfAFullUpdate;
        if (_hours == 0)
            RequestUpdate();
        else
            Ostrel.Sky.Data.SkyObjectsDataDownloader.Instance.DownloadAndSaveTleAndEphemeris((_, _, _) => TakeIn(null));
    }

    /// <summary>What moves on elements is read anew after every answer, a failure too; all else changes record by record.</summary>
    /// <param name="changes">By kind and number; without a record the object is gone.</param>
    public void TakeIn(IReadOnlyDictionary<(SkyObjectType Type, int Id), Ostrel.Sky.Data.SkyObject?>? changes)
    {
        foreach (var type in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Comet, SkyObjectType.Asteroid, SkyObjectType.Dwarf])
        {
            // The provider has to fetch before the table is filled, or the bodies would be made of
            // the older records again.
            _provider.Fetch(type, force: true, returnFetched: false);
            FillSmallSolarObjects(type);
            // Runs after the filling so that a merged object wins over the catalogue's object of
            // the same number.
            foreach (var merged in _merged)
                if (merged.Type == type)
                    Tables[type][merged.Id] = merged;
            Raise(type, Tables[type].Values);
        }
        Raise(SkyObjectType.Satellite, FillSatellites());

        foreach (var ((type, id), record) in changes ?? new Dictionary<(SkyObjectType, int), Ostrel.Sky.Data.SkyObject?>())
        {
            // Kinds that move on elements have been dealt with above, and a kind without a table
            // has nowhere to go.
            if (type is SkyObjectType.Satellite or SkyObjectType.Asteroid or SkyObjectType.Dwarf
                or SkyObjectType.Comet || !Tables.TryGetValue(type, out var table))
                continue;
            if (record == null)
            {
                table.Remove(id);
                continue;
            }
            // A changed star may come without its constellations; they are looked up before the
            // record is merged and converted, so both get them.
            if (record is Ostrel.Sky.Data.Star { ConstellationIds: null } star)
                star.ConstellationIds = _provider.GetConstellationIds(star.Id);
            _provider.Merge(record);
            if (record.Convert(this) is not { } changed || !IsAllowedToAdd(changed))
                continue;
            table[id] = changed;
            Raise(type, [changed]);
        }
        // New elements make the worked out ways outdated. If a calculation is already running,
        // another one follows it.
        if (Engine.IsWatched)
            BendWaysSoon();
    }
}
