using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro.Formatters;

/// <summary>Distances and temperatures in the units that the user has chosen.</summary>
public static class UnitFormatter
{
    /// <summary>Of kilometres.</summary>
    public static string FormatDistance(double distance, bool isImperial) => isImperial ? FormatUtils.FormatMI(distance) : FormatUtils.FormatKM(distance);
    public static string FormatDistance(double distance, IUnitSettings settings) => FormatDistance(distance, settings.IsImperial.Value);

    /// <summary>Of metres.</summary>
    public static string FormatDistance_M_FT(double distance, bool isImperial) => isImperial ? FormatUtils.FormatFT(distance) : FormatUtils.FormatM(distance);
    public static string FormatDistance_M_FT(double distance, IUnitSettings settings) => FormatDistance_M_FT(distance, settings.IsImperial.Value);

    public static double Temperature(double celsius, bool isFahrenheit) => isFahrenheit ? (celsius * 1.8) + 32 : celsius;

    /// <summary>Whole degrees, rounded down: half a degree of frost is frost.</summary>
    public static string FormatTemperature(double temperature, bool isFahrenheit) =>
        string.Create(FormatUtils.Numbers, $"{Math.Floor(Temperature(temperature, isFahrenheit)):0}°{(isFahrenheit ? 'F' : 'C')}");
    public static string FormatTemperature(double temperature, IUnitSettings settings) => FormatTemperature(temperature, settings.IsFahrenheit.Value);
}
