namespace Ostrel.Sky;

/// <summary>A spacecraft as a catalogue of missions lists it.</summary>
public abstract class MissionObject
{
    public int Id { get; set; }

    /// <summary>The number of the body that it went to.</summary>
    public int Parent { get; set; }
    public string Name { get; set; } = "";

    /// <summary>Which model it is drawn with; empty for the one of its own name.</summary>
    public string ModelTag { get; set; } = "";
}
