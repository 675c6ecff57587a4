namespace Ostrel.Sky;

/// <summary>A spacecraft as a catalogue of missions lists it.</summary>
public abstract class MissionObject
{
    public int id { get; set; }

    /// <summary>The number of the body that it went to.</summary>
    public int parent { get; set; }
    public string name { get; set; } = "";

    /// <summary>Which model it is drawn with; empty for the one of its own name.</summary>
    public string modelTag { get; set; } = "";
}
