namespace Ostrel.Sky;

/// <param name="Id">Of the galaxy.</param>
/// <param name="TypeText">Of Hubble's sequence; part of the name of its model.</param>
public sealed record DSOGalaxyInfo(int Id, string TypeText)
{
    public enum GalaxyType { S0, Sa, Sb, Sc, SBa, SBb, SBc, E0, E1, E2, E3, E4, E5, E6, E7, Irr }

    /// <summary>None for a text that isn't in the table.</summary>
    public GalaxyType? Type => Enum.TryParse<GalaxyType>(TypeText, out var type) && type.ToString() == TypeText ? type : null;
}
