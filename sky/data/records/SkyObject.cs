using Ostrel.SQLite;

namespace Ostrel.Sky.Data;

/// <summary>A record of a catalogue: plain data, shared by all who read it.</summary>
public abstract class SkyObject : ISkyObject
{
    [NoColumn]
    public abstract SkyObjectType Type { get; }

    [PrimaryKey]
    public int Id { get; set; }
    public string? Name { get; set; }
    public string? L10nTag { get; set; }

    /// <summary>Only bodies of the solar system have one.</summary>
    [NoColumn]
    public virtual double? AbsoluteMagnitude { get; set; }
}
