namespace Ostrel.NoctovaPro.Settings;

/// <summary>How faint an eye and its instruments see.</summary>
public interface IMagnitudeSettings
{
    /// <summary>Bright end of the naked-eye magnitude band.</summary>
    FloatState EyeMinMagnitude { get; }

    /// <summary>Naked-eye limiting magnitude.</summary>
    FloatState EyeMaxMagnitude { get; }

    /// <summary>Naked-eye limit for deep-sky objects.</summary>
    FloatState DsoEyeMaxMagnitude { get; }

    /// <summary>Binocular limiting magnitude.</summary>
    FloatState BinocularMaxMagnitude { get; }

    /// <summary>Telescope limiting magnitude.</summary>
    FloatState TelescopeMaxMagnitude { get; }
}
