namespace Ostrel.Sky;

public sealed partial class SQLiteObjectsDB
{
    public void UpdateConstellation(Constellation constellation) => database?.InsertOrReplace(constellation);
    public void UpdateDSO(DeepSpaceObject dso) => database?.InsertOrReplace(dso);
    public void UpdateDSOClusterInfo(DSOGlobularInfo info) => database?.InsertOrReplace(
        new GlobularRow { Id = info.Id, Concentration = info.Concentration, ConcentrationIndex = info.ConcentrationIndex });
    public void UpdateDSONebulaInfo(DSONebulaInfo info) => database?.InsertOrReplace(NebulaRow.Of(info));
    public void UpdateLocationTranslations(LocationTranslations info) => database?.InsertOrReplace(info);
    public void UpdateElliptical(EllipticalObject elliptical) => database?.InsertOrReplace(elliptical);
    public void UpdateLocationTranslationsSortIds(LocationTranslationsSortIds info) => database?.InsertOrReplace(info);

    public void UpdateLocation(Location location) => database?.Execute(
        "INSERT OR REPLACE INTO Location (id, Name, Search, TimeZone, Country, Latitude, Longitude, Altitude) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        location.id, location.Name, location.Search, location.TimeZone, location.Country, location.Latitude, location.Longitude, location.Altitude);

    public void UpdateEllipticalsFromServer(List<EllipticalObject> ellipticals, OnUpdateEllipticalsDelegate? completion)
    {
        var (inserted, updated, removed) = (new List<EllipticalObject>(), new List<EllipticalObject>(), new List<EllipticalObject>());
        database?.RunInTransaction(() =>
        {
            var stored = EllipticalObjects.OrderBy(static body => body.id).ToList();
            var given = ellipticals.OrderBy(static body => body.id).ToList();
            for (int i = 0, j = 0; i < given.Count || j < stored.Count;)
            {
                var order = i == given.Count ? 1 : j == stored.Count ? -1 : given[i].id.CompareTo(stored[j].id);
                if (order <= 0)
                {
                    database.InsertOrReplace(given[i]);
                    (order == 0 ? updated : inserted).Add(given[i++]);
                }
                else if (stored[j].fromServer)
                {
                    database.Delete<EllipticalObject>(stored[j].id);
                    removed.Add(stored[j]);
                }
                if (order >= 0)
                    j++;
            }
        });
        completion?.Invoke(inserted, updated, removed);
    }
}
