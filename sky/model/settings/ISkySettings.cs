namespace Ostrel.NoctovaPro.Settings;

/// <summary>What the sky shows.</summary>
public interface ISkySettings
{
    /// <summary>Night colour style and night shader variant.</summary>
    BoolState NightMode { get; }

    /// <summary>Ecliptic line.</summary>
    BoolState Ecliptic { get; }

    /// <summary>Name captions of objects.</summary>
    BoolState ObjectCaptions { get; }

    /// <summary>Coordinate grid.</summary>
    EnumState<GridVisibility> GridVisible { get; }

    /// <summary>Observing tool at the view centre.</summary>
    EnumState<SelectedToolType> SelectedTool { get; }

    /// <summary>Coordinates of the view centre at the crosshairs.</summary>
    EnumState<CenterCoordinatesType> CenterCoordinates { get; }
    bool ToolsHidden { get; set; }

    /// <summary>Atmosphere drawn.</summary>
    BoolState AtmosphereVisible { get; }

    /// <summary>Stars of a selected constellation drawn larger.</summary>
    BoolState MagnifyStarsWhenConstellationSelected { get; }

    /// <summary>Milky Way brightness.</summary>
    FloatState MilkyWayBrightness { get; }

    /// <summary>How artificial satellites are shown.</summary>
    EnumState<SatelliteModeType> ArtificialSatellites { get; }

    /// <summary>The light-pollution level dims the sky.</summary>
    BoolState ConsiderLightPollution { get; }

    /// <summary>Solar-system bodies drawn enlarged.</summary>
    BoolState OrreryMode { get; }
    float OrreryScale { get; set; }

    /// <summary>Zenith and nadir marks.</summary>
    BoolState ZenithNadir { get; }

    /// <summary>Cardinal-point labels.</summary>
    BoolState CardinalPoints { get; }

    /// <summary>Horizon line.</summary>
    BoolState Horizon { get; }

    /// <summary>Mirrored sky for telescope use.</summary>
    BoolState MirrorSkyWhenUsingTelescope { get; }

    /// <summary>Animated meteors of active showers.</summary>
    BoolState MeteorShowerAnimation { get; }

    /// <summary>Constellation artwork.</summary>
    BoolState ConstellationImageVisible { get; }

    /// <summary>Constellation lines.</summary>
    BoolState ConstellationGraphVisible { get; }

    /// <summary>Constellation boundaries.</summary>
    BoolState ConstellationBoundaryVisible { get; }

    /// <summary>Which constellations are drawn.</summary>
    EnumState<ConstellationVisibility> ConstellationVisible { get; }
    float ConstellationImageBrightness { get; }

    /// <summary>Asterism lines.</summary>
    BoolState AsterismLinesVisible { get; }

    /// <summary>Trajectory of the selected object.</summary>
    EnumState<TrajectoryVisibility> TrajectoryVisible { get; }

    /// <summary>Time marks along trajectories.</summary>
    BoolState TimeMarks { get; }

    /// <summary>Overall brightness of stars, captions and objects.</summary>
    FloatState Brightness { get; }

    /// <summary>Faintest magnitude drawn and selectable.</summary>
    FloatState LimitMagnitude { get; }

    /// <summary>Light pollution at the current place, 0 to 1.</summary>
    FloatState LightPollution { get; }
    float EstimatedLightPollution { get; }

    /// <summary>Stars twinkle.</summary>
    BoolState StarTwinkling { get; }

    /// <summary>Least enlargement of the Sun and Moon discs; 1 is true size.</summary>
    FloatState SunAndMoonScale { get; }

    /// <summary>Bloom and tone mapping of the sky cameras, and the Sun's glow.</summary>
    BoolState PostEffects { get; }

    /// <summary>Positions corrected for light travel time.</summary>
    BoolState SimulateLightSpeed { get; }

    /// <summary>How deep-sky objects are drawn.</summary>
    EnumState<DSOModeType> DSOMode { get; }

    /// <summary>Visual effects off; set around every sky capture and while a photo's recorded sky is shown.</summary>
    BoolState TemporarilyDisableEffects { get; }
    Texture? SkyMask { get; set; }
}
