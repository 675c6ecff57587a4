namespace Ostrel.Sky;

/// <summary>The running sky: its moment, its place, and the bodies that move in it.</summary>
public interface ISkyCore
{
    /// <summary>Over the main clock and place; always the same one.</summary>
    SkyParamsProvider SkyParamsProvider();
    SkyParamsProvider SkyParamsProvider(ITimeProvider newTimeProvider);
    SkyParamsProvider SkyParamsProvider(ITimeProvider newTimeProvider, ILocationProvider newLocationProvider);
    ITimeProvider TimeProvider { get; }
    ILocationProvider LocationProvider { get; }
    INavigator Navigator { get; }

    /// <summary>Moves the viewer and the bodies to the clock's date at once.</summary>
    void UpdateObjectsPositions();

    /// <summary>The bodies of a kind that move in each frame.</summary>
    Func<SkyObjectType, IReadOnlyList<SolarObject>?>? ObjectsInTheSky { get; set; }

    /// <summary>Moves the viewer to a Julian date.</summary>
    Action<double>? UpdateViewerPosition { get; set; }
}
