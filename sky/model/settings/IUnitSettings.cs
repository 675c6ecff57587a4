namespace Ostrel.NoctovaPro.Settings;

/// <summary>Units of the user.</summary>
public interface IUnitSettings
{
    /// <summary>Distances and heights in imperial units.</summary>
    BoolState IsImperial { get; }

    /// <summary>Temperatures in degrees Fahrenheit.</summary>
    BoolState IsFahrenheit { get; }
}
