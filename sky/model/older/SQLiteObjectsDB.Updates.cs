/*
 * Writes to the older catalogue. Single records go straight to the connection and replace the row
 * with the same number; without a connection nothing is written. A delivery from the server is
 * compared with the stored bodies inside one transaction, and the outcome is reported afterwards.
 */
namespace Ostrel.Sky;

public sealed partial class SQLiteObjectsDB
{
    public void UpdateConstellation(Constellation constellation) => _database?.InsertOrReplace(constellation);
    public void UpdateDSO(DeepSpaceObject dso) => _database?.InsertOrReplace(dso);
    public void UpdateDSOClusterInfo(DSOGlobularInfo info) => _database?.InsertOrReplace(
        new GlobularRow { Id = info.Id, Concentration = info.Concentration, ConcentrationIndex = info.ConcentrationIndex });
    public void UpdateDSONebulaInfo(DSONebulaInfo info) => _database?.InsertOrReplace(NebulaRow.Of(info));
    public void UpdateLocationTranslations(LocationTranslations info) => _database?.InsertOrReplace(info);
    public void UpdateElliptical(EllipticalObject elliptical) => _database?.InsertOrReplace(elliptical);
    public void UpdateLocationTranslationsSortIds(LocationTranslationsSortIds info) => _database?.InsertOrReplace(info);

    /// <summary>
    /// REPLACE removes the old row first, so a column that isn't listed here would lose its value.
    /// The values must stand in the order of the columns.
    /// </summary>
    public void UpdateLocation(Location location) => _database?.Execute(
        "INSERT OR REPLACE INTO Location (id, Name, Search, TimeZone, Country, Latitude, Longitude, Altitude) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        location.Id, location.Name, location.Search, location.TimeZone, location.Country, location.Latitude, location.Longitude, location.Altitude);

    public void UpdateEllipticalsFromServer(List<EllipticalObject> ellipticals, OnUpdateEllipticalsDelegate? completion)
    {
        var (inserted, updated, removed) = (new List<EllipticalObject>(), new List<EllipticalObject>(), new List<EllipticalObject>());
        _database?.RunInTransaction(() =>
        {
            // Read in full before the first write, because the sequence is lazy and the loop
            // changes its table. The loop walks both lists side by side, so both must be sorted.
            var stored = EllipticalObjects.OrderBy(static body => body.Id).ToList();
            var given = ellipticals.OrderBy(static body => body.Id).ToList();
            for (int i = 0, j = 0; i < given.Count || j < stored.Count;)
            {
                // The lower number goes first, and when one list has ended the other goes on. With
                // 1 (shipped), 3 and 5 (server) stored and 3 and 7 given, 1 stays, 3 is updated, 5
                // is removed and 7 is inserted. An empty delivery removes every stored body that
                // came from the server.
                var order = i == given.Count ? 1 : j == stored.Count ? -1 : given[i].Id.CompareTo(stored[j].Id);
                if (order <= 0)
                {
                    _database.InsertOrReplace(given[i]);
                    (order == 0 ? updated : inserted).Add(given[i++]);
                }
                else if (stored[j].FromServer)
                {
                    _database.Delete<EllipticalObject>(stored[j].Id);
                    removed.Add(stored[j]);
                }
                if (order >= 0)
                    j++;
            }
        });
        // Also reached without a connection, then with three empty lists.
        completion?.Invoke(inserted, updated, removed);
    }
}
