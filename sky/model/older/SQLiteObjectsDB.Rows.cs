/*
 * Gives SQLiteObjectsDB settable classes, with the parameterless constructor that its query
 * helpers demand, in place of records that are built with their values. The Table attribute leads
 * a row class to the table named after its record, and ToInfo makes the record from a row that was
 * read.
 */
using Ostrel.SQLite;

namespace Ostrel.Sky;

public sealed partial class SQLiteObjectsDB
{
    // How records that never change stand in their tables.
    [Table(nameof(DSONebulaInfo))]
    private sealed class NebulaRow
    {
        public int Id { get; set; }
        public float Fade { get; set; }
        public float Scale { get; set; }
        public float Angle { get; set; }
        public float AxisX { get; set; }
        public float AxisY { get; set; }
        public float AxisZ { get; set; }

        /// <summary>
        /// The casts bring the angle and the axis to float, so ToInfo gives them back with no more
        /// than float precision.
        /// </summary>
        public static NebulaRow Of(DSONebulaInfo info) => new()
        {
            Id = info.Id,
            Fade = info.Fade,
            Scale = info.Scale,
            Angle = (float)info.Angle,
            AxisX = (float)info.BaseAxis.X,
            AxisY = (float)info.BaseAxis.Y,
            AxisZ = (float)info.BaseAxis.Z,
        };

        public DSONebulaInfo ToInfo() => new(Id, Fade, Scale, Angle, new(AxisX, AxisY, AxisZ));
    }

    [Table(nameof(DSOGlobularInfo))]
    private sealed class GlobularRow
    {
        public int Id { get; set; }
        public float Concentration { get; set; }
        public int ConcentrationIndex { get; set; }

        public DSOGlobularInfo ToInfo() => new(Id, Concentration, ConcentrationIndex);
    }

    /// <summary>
    /// IObjectsDB has no update that takes a DSOGalaxyInfo, so this needs only the way from row to
    /// record.
    /// </summary>
    [Table(nameof(DSOGalaxyInfo))]
    private sealed class GalaxyRow
    {
        public int Id { get; set; }
        public string Type { get; set; } = "";

        public DSOGalaxyInfo ToInfo() => new(Id, Type);
    }

    private sealed class ColumnName
    {
        public string Name { get; set; } = "";
    }
}
