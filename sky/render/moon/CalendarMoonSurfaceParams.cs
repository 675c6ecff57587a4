namespace Ostrel.Sky;

/// <summary>How a picture of the Moon is lit and tinted.</summary>
public sealed class CalendarMoonSurfaceParams
{
    /// <summary>Style key; null stands for "CalendarMoon".</summary>
    public string? ColorTag { get; set; }

    /// <summary>Softness of the terminator.</summary>
    public float SoftShadow { get; set; }
    public float Brightness { get; set; }

    /// <summary>Darkness of the night side.</summary>
    public float ShadowIntensity { get; set; }
}
