namespace Ostrel.Content;

/// <summary>The tables of the catalogue. What replaces rows relies on the keys, what searches stars on the indexes without case.</summary>
internal static class Schema
{
    private const string SmallBody =
        "id INTEGER PRIMARY KEY, name TEXT, radius REAL, albedo REAL, modelType INTEGER, textureType INTEGER, absoluteMagnitude REAL, l10nTag TEXT";

    private const string Star = """
        id INTEGER PRIMARY KEY, name TEXT, ra REAL NOT NULL, dec REAL NOT NULL, magnitude REAL NOT NULL, bv REAL NOT NULL, distance REAL, spectralType TEXT,
        hr TEXT, hd TEXT, hip TEXT, tycho2 TEXT, gaia TEXT, l10nTag TEXT
        """;

    public static readonly string[] SkyObjects =
    [
        $"CREATE TABLE star ({Star})",
        "CREATE INDEX star_hr ON star (hr COLLATE NOCASE) WHERE hr IS NOT NULL",
        "CREATE INDEX star_hd ON star (hd COLLATE NOCASE) WHERE hd IS NOT NULL",
        "CREATE INDEX star_hip ON star (hip COLLATE NOCASE)",
        "CREATE TABLE stars_in_constellation (starId INTEGER NOT NULL, constellationId INTEGER NOT NULL)",
        "CREATE INDEX constellations_of_star ON stars_in_constellation (starId)",
        "CREATE INDEX stars_of_constellation ON stars_in_constellation (constellationId)",
        "CREATE TABLE star_pair (constellationId INTEGER NOT NULL, star1Id INTEGER NOT NULL, star2Id INTEGER NOT NULL)",
        """
        CREATE TABLE constellation (id INTEGER PRIMARY KEY, name TEXT, ra REAL NOT NULL,
            dec REAL NOT NULL, magnitude REAL NOT NULL, latinName TEXT, numberOfStars INTEGER NOT NULL,
            constellationType INTEGER NOT NULL, imageScale REAL, imageRa REAL, imageDec REAL, imageAngle REAL, model TEXT, l10nTag TEXT)
        """,
        """
        CREATE TABLE meteor (id INTEGER PRIMARY KEY, name TEXT, ra REAL NOT NULL, dec REAL NOT NULL,
            magnitude REAL NOT NULL, constellationId INTEGER, speed REAL NOT NULL,
            rating INTEGER NOT NULL, solarLongitude REAL NOT NULL, zhr INTEGER NOT NULL,
            startDay INTEGER NOT NULL, finishDay INTEGER NOT NULL, peakDay INTEGER NOT NULL, l10nTag TEXT)
        """,
        "CREATE TABLE satellite (id INTEGER PRIMARY KEY, name TEXT, noradId TEXT, cosparId TEXT, "
            + "intrinsicMagnitude REAL, maximumMagnitude REAL, model TEXT, l10nTag TEXT)",
        "CREATE TABLE satelliteGroup (id INTEGER PRIMARY KEY, name TEXT, l10nTag TEXT)",
        "CREATE TABLE satellites_in_satelliteGroup (satelliteId INTEGER NOT NULL, satelliteGroupId INTEGER NOT NULL)",
        "CREATE TABLE tle (satelliteId INTEGER PRIMARY KEY, line1 TEXT, line2 TEXT, minjd REAL, maxjd REAL)",
        """
        CREATE TABLE planet (id INTEGER PRIMARY KEY, name TEXT, parentId INTEGER, radius REAL NOT NULL,
            albedo REAL NOT NULL, selectable INTEGER NOT NULL, hasMissions INTEGER NOT NULL,
            hasModel INTEGER, absoluteMagnitude REAL, l10nTag TEXT)
        """,
        $"CREATE TABLE dwarf ({SmallBody})",
        $"CREATE TABLE asteroid ({SmallBody})",
        $"CREATE TABLE comet ({SmallBody}, observationJd REAL, slope REAL, angularComaDiameter REAL, comaMagnitude REAL)",
        """
        CREATE TABLE ephemeris (objectType INTEGER NOT NULL, objectId INTEGER NOT NULL,
            JD REAL NOT NULL, EC REAL NOT NULL, QR REAL NOT NULL, INC REAL NOT NULL, OM REAL NOT NULL,
            W REAL NOT NULL, Tp REAL NOT NULL, N REAL NOT NULL, MA REAL NOT NULL, TA REAL NOT NULL,
            A REAL NOT NULL, AD REAL NOT NULL, PR REAL NOT NULL, UNIQUE (objectType, objectId))
        """,
        """
        CREATE TABLE deepSpace (id INTEGER PRIMARY KEY, name TEXT, ra REAL NOT NULL,
            dec REAL NOT NULL, magnitude REAL NOT NULL, distance REAL, constellationId INTEGER,
            deepSpaceType INTEGER NOT NULL, majorSize REAL, minorSize REAL, orientationAngle REAL, deepSpaceCatalogs TEXT, l10nTag TEXT)
        """,
        "CREATE TABLE feed_cursors (name TEXT PRIMARY KEY, cursor TEXT)",
        "INSERT INTO feed_cursors VALUES ('sky_objects', NULL)",
        // Bright ones, ones with a name, and the corners of figures.
        "CREATE TABLE main_star_ids (id INTEGER PRIMARY KEY)",
        "CREATE VIEW main_star AS SELECT star.* FROM main_star_ids JOIN star ON star.id = main_star_ids.id",
    ];

    public static readonly string[] Locations =
    [
        """
        CREATE TABLE Location (id INTEGER PRIMARY KEY, Name TEXT NOT NULL, Search TEXT NOT NULL,
            TimeZone TEXT, Country TEXT, Latitude REAL NOT NULL, Longitude REAL NOT NULL,
            Altitude REAL NOT NULL, Population INTEGER NOT NULL, AirportType INTEGER NOT NULL, Region TEXT)
        """,
        "CREATE INDEX Location_Search ON Location (Search)",
        "CREATE TABLE LocationTranslations (id INTEGER PRIMARY KEY, de TEXT, es TEXT, fr TEXT, it TEXT, "
            + "ja TEXT, ko TEXT, nl TEXT, ru TEXT, zh_CN TEXT, zh_TW TEXT, pt TEXT)",
        """
        CREATE TABLE LocationTranslationsSortIds (id INTEGER PRIMARY KEY, de INTEGER,
            es INTEGER, fr INTEGER, it INTEGER, ja INTEGER, ko INTEGER, nl INTEGER, ru INTEGER,
            zh_CN INTEGER, zh_TW INTEGER, pt INTEGER)
        """,
    ];

    public static readonly string[] Events =
    [
        """
        CREATE TABLE events (eventId TEXT PRIMARY KEY, type INTEGER NOT NULL, startDate REAL NOT NULL,
            endDate REAL NOT NULL, typeTag TEXT, nameTag TEXT, descriptionTag TEXT,
            wikiUrlTag TEXT, hintTag TEXT, fullnameTag TEXT, magnitude REAL)
        """,
        "CREATE INDEX events_startDate ON events (startDate)",
        "CREATE TABLE event_objects (eventId TEXT NOT NULL, type INTEGER NOT NULL, objectId INTEGER NOT NULL)",
        "CREATE INDEX event_objects_eventId ON event_objects (eventId)",
        "CREATE INDEX event_objects_object ON event_objects (type, objectId)",
        "CREATE TABLE feed_cursors (name TEXT PRIMARY KEY, cursor TEXT)",
        "INSERT INTO feed_cursors VALUES ('events', NULL)",
    ];

    public static readonly string[] Media =
    [
        """
        CREATE TABLE image (id TEXT NOT NULL, langCode TEXT NOT NULL, name TEXT, description TEXT,
            sourceUrl TEXT, downloadUrl TEXT, shareUrl TEXT, copyrights TEXT, thumbnails TEXT,
            PRIMARY KEY (id, langCode))
        """,
        "CREATE TABLE object_media (objectType INTEGER NOT NULL, objectId INTEGER NOT NULL, mediaType INTEGER NOT NULL, "
            + "mediaId TEXT NOT NULL, UNIQUE (objectType, objectId, mediaType, mediaId))",
        "CREATE TABLE event_media (eventId TEXT NOT NULL, mediaType INTEGER NOT NULL, mediaId TEXT NOT NULL, UNIQUE (eventId, mediaType, mediaId))",
    ];

    public static readonly string[] News =
    [
        """
        CREATE TABLE news (id TEXT PRIMARY KEY, title TEXT, en_title TEXT, preview TEXT, description TEXT, content_title TEXT, reading_time TEXT,
            share_url TEXT, copyright TEXT, date TEXT, tags TEXT, topics TEXT, buttons TEXT, buttons_nx TEXT, promo_apps TEXT, image TEXT, text_images TEXT)
        """,
        "CREATE TABLE news_objects (news_id TEXT, object_type TEXT, object_id TEXT)",
        "CREATE TABLE news_events (news_id TEXT, event_id TEXT)",
        "CREATE TABLE feed_params (name TEXT PRIMARY KEY, param TEXT)",
    ];
}
