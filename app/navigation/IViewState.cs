using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A screen's state that has a moment and a place. All is valid once <see cref="Init"/> has run.</summary>
public interface IViewState
{
    /// <summary>The screen follows the observer's place.</summary>
    bool IsCurrentLocation { get; }

    /// <summary>The screen's clock runs with the present.</summary>
    bool IsNow { get; }
    double CurrentJd { get; }
    Location CurrentLocation { get; }
    SkyParams CurrentParams { get; }

    /// <summary>The panel's own clock, once it is bound.</summary>
    ITimeProvider? TimeProvider { get; }

    /// <summary>The unit that the user has chosen for the scale of time, by the name of its tab; null for the usual one.</summary>
    string? TimeUnit { get; set; }

    /// <summary>Binds the state to the panel's own clock.</summary>
    void Init(ITimeProvider timeProvider, ILocationProvider locationProvider);
}
