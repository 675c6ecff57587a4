/*
 * Stores changes in the catalogue: whole objects from a feed, satellite elements and orbits. Each
 * public update returns at once on a null map, then takes the connection from Writable and writes
 * everything in one transaction, so a failure part way leaves the earlier state. Objects are
 * dispatched by kind to their tables, and constellations and satellite groups also have their link
 * rows rewritten. The feed's cursor is saved with the changes it belongs to.
 */
using Ostrel.SQLite;

namespace Ostrel.Sky;

public sealed partial class SQLiteSkyObjectsDB
{
    private const string SkyObjectsFeedCursorName = "sky_objects";

    /// <summary>
    /// A null record means deletion: (Star, 5) with null removes star 5. An empty map still stores
    /// the cursor, while a null map leaves it as it was.
    /// </summary>
    public void ApplySkyObjectsChangesFeed(IReadOnlyDictionary<(SkyObjectType Type, int Id), Data.SkyObject?>? skyObjectsChanges, string? feedCursor)
    {
        if (skyObjectsChanges == null)
            return;
        var db = Writable;
        // Changes and cursor are committed together, so the cursor can't move past changes that
        // were not stored.
        db.RunInTransaction(() =>
        {
            foreach (var ((type, id), record) in skyObjectsChanges)
            {
                if (record != null)
                    InsertOrReplace(db, record);
                else
                    Delete(db, type, id);
            }
            // Updated, never inserted: the shipped file brings the row.
            db.Update(new FeedCursor { Name = SkyObjectsFeedCursorName, Cursor = feedCursor });
        });
    }

    /// <summary>
    /// Null without a connection or without a row of that name.
    /// </summary>
    public string? GetSkyObjectsFeedCursor() => _dbConnection?.Try(static db => db.Find<FeedCursor>(SkyObjectsFeedCursorName)?.Cursor);

    /// <summary>
    /// Satellites that are not in the map keep the elements they have.
    /// </summary>
    public void UpdateTle(IReadOnlyDictionary<int, Data.Tle>? satIdToTleMap)
    {
        if (satIdToTleMap == null)
            return;
        var db = Writable;
        db.RunInTransaction(() =>
        {
            foreach (var (id, set) in satIdToTleMap)
                db.InsertOrReplace(new TwoLineElements { SatelliteId = id, Line1 = set.Line1, Line2 = set.Line2, Minjd = set.MinJd, Maxjd = set.MaxJd });
        });
    }

    /// <summary>
    /// The type is stored beside the id because asteroids, dwarfs and comets share one table.
    /// </summary>
    public void UpdateEphemeris(IReadOnlyDictionary<(SkyObjectType Type, int Id), Ephemeris>? skyObjToEphemerisMap)
    {
        if (skyObjToEphemerisMap == null)
            return;
        var db = Writable;
        db.RunInTransaction(() =>
        {
            foreach (var ((type, id), elements) in skyObjToEphemerisMap)
                db.InsertOrReplace(OrbitalElements.Of(type, id, elements));
        });
    }

    /// <summary>
    /// Reading this property has an effect: it clears Shipped, since the catalogue may no longer
    /// equal the shipped file. It does so before it checks the connection, and it throws where the
    /// reads would just return nothing. Take it once before a transaction and use the result
    /// inside.
    /// </summary>
    private SQLiteConnection Writable
    {
        get
        {
            Shipped = null;
            return _dbConnection ?? throw new InvalidOperationException("There is no catalogue to store in");
        }
    }

    /// <summary>
    /// Links are written only from the side of the constellation or the group; the cases for a star
    /// and a satellite add no link rows. A record of a kind not listed is passed over in silence.
    /// </summary>
    private static void InsertOrReplace(SQLiteConnection db, Data.SkyObject record)
    {
        switch (record)
        {
            case Data.Star star:
                db.InsertOrReplace(star);
                break;
            case Data.Planet planet:
                db.InsertOrReplace(planet);
                break;
            case Data.DeepSpace deepSpace:
                db.InsertOrReplace(deepSpace);
                break;
            case Data.MeteorShower shower:
                db.InsertOrReplace(shower);
                break;
            case Data.Satellite satellite:
                db.InsertOrReplace(satellite);
                break;
            case Data.Asteroid asteroid:
                db.InsertOrReplace(asteroid);
                break;
            case Data.Dwarf dwarf:
                db.InsertOrReplace(dwarf);
                break;
            case Data.Comet comet:
                db.InsertOrReplace(comet);
                break;
            case Data.Constellation constellation:
                db.InsertOrReplace(constellation);
                // The old links go first, so that stars dropped from the figure disappear and the
                // others are not doubled. Stars 1, 2, 3 replaced by 2, 3 leave two rows. A null
                // list counts as an empty one and leaves no links.
                DeleteLinks(db, SkyObjectType.Constellation, constellation.Id);
                foreach (var star in constellation.StarIds ?? [])
                    db.Insert(new stars_in_constellation { StarId = star, ConstellationId = constellation.Id });
                foreach (var (from, to) in constellation.StarPairs ?? [])
                    db.Insert(new star_pair { ConstellationId = constellation.Id, Star1Id = from, Star2Id = to });
                break;
            case Data.SatelliteGroup group:
                db.InsertOrReplace(group);
                // As with constellations, the new member list replaces the old one entirely.
                DeleteLinks(db, SkyObjectType.SatelliteGroup, group.Id);
                foreach (var satellite in group.SatelliteIds ?? [])
                    db.Insert(new satellites_in_satelliteGroup { SatelliteId = satellite, SatelliteGroupId = group.Id });
                break;
        }
    }

    /// <summary>
    /// Links are cleared before the object's own row is deleted.
    /// </summary>
    private static void Delete(SQLiteConnection db, SkyObjectType type, int id)
    {
        DeleteLinks(db, type, id);
        // The discard is there only because a switch expression needs a target; a type without a
        // table here deletes nothing.
        _ = type switch
        {
            SkyObjectType.Star => db.Delete<Data.Star>(id),
            SkyObjectType.Planet => db.Delete<Data.Planet>(id),
            SkyObjectType.Constellation => db.Delete<Data.Constellation>(id),
            SkyObjectType.DeepSpace => db.Delete<Data.DeepSpace>(id),
            SkyObjectType.MeteorShower => db.Delete<Data.MeteorShower>(id),
            SkyObjectType.Satellite => db.Delete<Data.Satellite>(id),
            SkyObjectType.Asteroid => db.Delete<Data.Asteroid>(id),
            SkyObjectType.Dwarf => db.Delete<Data.Dwarf>(id),
            SkyObjectType.Comet => db.Delete<Data.Comet>(id),
            SkyObjectType.SatelliteGroup => db.Delete<Data.SatelliteGroup>(id),
            _ => 0,
        };
    }

    /// <summary>
    /// Does nothing for other types, so Delete may call it for each one.
    /// </summary>
    private static void DeleteLinks(SQLiteConnection db, SkyObjectType type, int id)
    {
        if (type == SkyObjectType.Constellation)
        {
            db.Execute("DELETE FROM stars_in_constellation WHERE constellationId = ?;", id);
            db.Execute("DELETE FROM star_pair WHERE constellationId = ?;", id);
        }
        else if (type == SkyObjectType.SatelliteGroup)
            db.Execute("DELETE FROM satellites_in_satelliteGroup WHERE satelliteGroupId = ?;", id);
    }
}
