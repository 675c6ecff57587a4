namespace Ostrel.Sky.SkyCalculator;

/// <summary>Systems of units: temperature, wind and sight.</summary>
public enum ForecastUnits
{
    /// <summary>Fahrenheit, miles an hour, miles.</summary>
    US,

    /// <summary>Celsius, metres a second, kilometres.</summary>
    SI,

    /// <summary>Celsius, kilometres an hour, kilometres: the server's.</summary>
    CA,

    /// <summary>Celsius, miles an hour, kilometres.</summary>
    UK,

    /// <summary>Celsius, kilometres, and the wind as it is.</summary>
    Auto,
}
