using System.Globalization;

namespace Ostrel.Initializer;

/// <summary>Makes numbers, dates and texts read and print alike on every machine. What users read has formatters of its own.</summary>
public sealed class CultureInitializer
{
    public CultureInitializer()
    {
        SystemCulture.Remember();
        CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
    }
}
