namespace Ostrel.Sky.Data;

/// <summary>
/// The questions about sky objects. The server knows each by the hash of its text, so not a blank may change: not those at the end of a line either.
/// </summary>
internal static class SkyObjectQueries
{
    private const string CommonFields = "__typename\nid\nname\nl10nTag";
    private const string SatelliteGroupIds = "satelliteGroups {\n  id\n}";
    private const string Tle = "elements {\n  tle1\n  tle2\n  min\n  max\n}";
    private const string EphemerisField = "...ephemerisField";

    private const string EphemerisFragment =
        "fragment ephemerisField on SkyObjectWithEphemerisElements {\n  ephemerisElements {\n"
            + "    JD\n    EC\n    QR\n    IN\n    OM\n    W\n    Tp\n    N\n    MA\n    TA\n    A\n    AD\n    PR\n  }\n}";

    private const string Fields = CommonFields
        + "\n...starFields\n...constellationFields\n...meteorShowerFields\n...satelliteFields\n...radiusAndAlbedoFields\n"
            + "...planetFields\n...dwarfFields\n...asteroidFields\n...cometFields\n...deepSpaceFields\n...satelliteGroupFields";

    /// <summary>Without what the other questions bring: elements, and what belongs to what.</summary>
    public static readonly string ChangesFeed = Text($$"""
        query GetSkyObjectsChangesFeed($first: Int!, $after: SkyObjectsChangesFeedCursor) {
          skyObjectsChangesFeed(first: $first, after: $after) {
            totalCount
            offset
            edges {
              cursor
              removed
              node {
                {{Fields}}
              }
            }
          }
        }
        {{Fragments("", "", "", "", "")}}
        """);

    public static readonly string TleAndEphemeris = Text($$"""
        query GetTleAndEphemeris {
          satellites {
            id
            {{Tle}}
          }
          dwarfs {
            id
            {{EphemerisField}}
          }
          asteroids {
            id
            {{EphemerisField}}
          }
          comets {
            id
            {{EphemerisField}}
          }
        }
        {{EphemerisFragment}}
        """);

    private static readonly string _allFragments = Fragments("constellations {\n  id\n}", SatelliteGroupIds, Tle, EphemerisField, EphemerisFragment);

    public static readonly string Search = Text($$"""
        query SearchSkyObjects($key: SkyObjectSearchKey!, $first: Int!, $after: SkyObjectSearchBookmark, $langCode: LangCode) {
          searchSkyObjects(key: $key, first: $first, after: $after, langCode: $langCode) {
            bookmark
            nodes {
              {{Fields}}
            }
          }
        }
        {{_allFragments}}
        """);

    public static readonly string One = Text($$"""
        query GetSkyObject($type: SkyObjectTypename!, $id: SkyObjectID!) {
          skyObject(typename:$type, id:$id) {
            {{Fields}}
          }
        }
        {{_allFragments}}
        """);

    public static readonly string Many = Text($$"""
        query GetSkyObjects($connections: [SkyObjectConnectionInput!]!) {
          skyObjects(connections:$connections) {
            {{Fields}}
          }
        }
        {{_allFragments}}
        """);

    /// <summary>What a question about satellites asks of each.</summary>
    public static readonly string SatelliteFields = CommonFields + "\n" + SatelliteUniqueFields(SatelliteGroupIds, Tle);

    private static string SatelliteUniqueFields(string groupIds, string tle) =>
        $"noradId\ncosparId\nintrinsicMagnitude\nmaximumMagnitude\nmodelId\n{groupIds}\n{tle}";

    private static string Text(string text) => text.ReplaceLineEndings("\n");

    private static string Fragments(string constellationIds, string groupIds, string tle, string ephemerisField, string ephemerisFragment) => $$"""
        fragment starFields on Star {
          starCatalogs {
            HIP
            HR
            HD
            Tycho2
          }
          ra
          dec
          magnitude
          bv
          distance
          spectralType
          {{constellationIds}}
        }
        fragment constellationFields on Constellation {
          latinName
          constellationType
          ra
          dec
          magnitude
          imageScale
          imageRa
          imageDec
          imageAngle
          modelId
          starPairs {
            fromStar {
              id
            }
            toStar {
              id
            }
          }
          stars {
            id
          }
          numberOfStars
        }
        fragment meteorShowerFields on MeteorShower {
          ra
          dec
          speed
          rating
          startDay
          finishDay
          peakDay
          magnitude
          solarLongitude
          zhr
          constellation {
            id
          }
        }
        fragment satelliteFields on Satellite {
          {{SatelliteUniqueFields(groupIds, tle)}}
        }
        fragment radiusAndAlbedoFields on SkyObjectWithRadiusAndAlbedo {
          radius
          albedo
        }
        fragment planetFields on Planet {
          parent {
            id
          }
          selectable
          hasMissions
          hasModel
          absoluteMagnitude
        }
        fragment dwarfFields on Dwarf {
          modelType
          textureType
          absoluteMagnitude
          {{ephemerisField}}
        }
        fragment asteroidFields on Asteroid {
          modelType
          textureType
          absoluteMagnitude
          {{ephemerisField}}
        }
        fragment cometFields on Comet {
          modelType
          textureType
          observationJd
          absoluteMagnitude
          slopeParameter
          angularComaDiameter
          comaMagnitude
          {{ephemerisField}}
        }
        fragment deepSpaceFields on DeepSpace {
          deepSpaceType
          deepSpaceCatalogs {
            NGC
            IC
            M
            C
            B
            Sh2
            VdB
            RCW
            LDN
            LBN
            Cr
            Mel
            PGC
            UGC
            Ced
            Arp
            VV
            PK
            PN
            SNR
            ACO
            HCG
            ESO
            VdBH
            DWB
            Tr
            St
            Ru
            VdBHa
          }
          ra
          dec
          magnitude
          distance
          majorSize
          minorSize
          orientationAngle
          constellation {
            id
          }
        }
        fragment satelliteGroupFields on SatelliteGroup {
          satellites {
            id
          }
        }
        {{ephemerisFragment}}
        """;
}
