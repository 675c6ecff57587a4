namespace Ostrel.NoctovaPro;

public enum GraphProviderType
{
    Altitude = 0,
    Magnitude = 1,
}
