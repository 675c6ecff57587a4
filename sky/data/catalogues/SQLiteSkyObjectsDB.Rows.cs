/*
 * Maps the tables that hold links between sky objects, satellite elements and orbits to private
 * row classes. The reading methods load these rows and attach them to the objects, and the
 * updating methods write them. Classes without a Table attribute bear the table's name themselves,
 * so renaming one would part it from its table and from the SQL that names it.
 */
using Ostrel.SQLite;

namespace Ostrel.Sky;

public sealed partial class SQLiteSkyObjectsDB
{
    /// <summary>A star of a figure.</summary>
    private sealed class stars_in_constellation
    {
        public int StarId { get; set; }
        public int ConstellationId { get; set; }
    }

    /// <summary>A line of a figure.</summary>
    private sealed class star_pair
    {
        public int ConstellationId { get; set; }
        public int Star1Id { get; set; }
        public int Star2Id { get; set; }
    }

    /// <summary>
    /// Read from either side: by satellite for its groups, by group for its members.
    /// </summary>
    private sealed class satellites_in_satelliteGroup
    {
        public int SatelliteId { get; set; }
        public int SatelliteGroupId { get; set; }
    }

    [Table("tle")]
    private sealed class TwoLineElements
    {
        /// <summary>
        /// One set per satellite, which lets GetSatellites build a dictionary by this id.
        /// </summary>
        [PrimaryKey]
        public int SatelliteId { get; set; }
        public string? Line1 { get; set; }
        public string? Line2 { get; set; }
        public double? Minjd { get; set; }
        public double? Maxjd { get; set; }

        public Data.Tle ToRecord() => new(Line1, Line2, Minjd, Maxjd);
    }

    [Table("ephemeris")]
    private sealed class OrbitalElements
    {
        /// <summary>
        /// Ids are told apart only together with the type, so readers filter on both.
        /// </summary>
        public int ObjectType { get; set; }
        public int ObjectId { get; set; }
        public double JD { get; set; }
        public double EC { get; set; }
        public double QR { get; set; }
        /// <summary>
        /// Filled from the record's IN.
        /// </summary>
        public double INC { get; set; }
        public double OM { get; set; }
        public double W { get; set; }
        public double Tp { get; set; }
        public double N { get; set; }
        public double MA { get; set; }
        public double TA { get; set; }
        public double A { get; set; }
        public double AD { get; set; }
        public double PR { get; set; }

        public static OrbitalElements Of(SkyObjectType type, int id, Ephemeris e) => new()
        {
            ObjectType = (int)type,
            ObjectId = id,
            JD = e.JD,
            EC = e.EC,
            QR = e.QR,
            INC = e.IN,
            OM = e.OM,
            W = e.W,
            Tp = e.Tp,
            N = e.N,
            MA = e.MA,
            TA = e.TA,
            A = e.A,
            AD = e.AD,
            PR = e.PR,
        };

        /// <summary>
        /// All arguments are doubles passed by position; two swapped ones would still compile.
        /// </summary>
        public Ephemeris ToRecord() => new(JD, EC, QR, INC, OM, W, Tp, N, MA, TA, A, AD, PR);
    }
}
