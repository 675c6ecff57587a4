namespace Ostrel.Sky.Data;

/// <summary>What every catalogue record has.</summary>
public interface ISkyObject
{
    SkyObjectType Type { get; }
    int Id { get; }
    string? Name { get; }
    double? AbsoluteMagnitude { get; }

    /// <summary>Names the object's texts in the string tables.</summary>
    string? L10nTag { get; }
}
