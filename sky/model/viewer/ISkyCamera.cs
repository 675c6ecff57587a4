namespace Ostrel.Sky;

/// <summary>What the drawing and the selection ask of the sky camera beyond <see cref="IViewer"/>.</summary>
public interface ISkyCamera : IViewer
{
    new Vector3D Position { get; set; }

    /// <summary>Degrees across the picture's width.</summary>
    float HorizontalFieldOfView { get; }

    /// <summary>Pixels.</summary>
    float Width { get; }
    bool? CustomLandscapeOrientation { get; set; }

    /// <summary>Whether the device's own attitude turns the view.</summary>
    bool GyroScopeControlling { get; }

    /// <summary>The path that is held with a finger, and for how many seconds.</summary>
    ITrajectoryObject? InteractiveTrajectoryObject { get; }
    double InteractiveTrajectoryTime { get; }

    /// <summary>Infinite for none.</summary>
    float Magnitude(SkyObject? obj);

    /// <summary>Degrees that frame an object.</summary>
    double SkyObjectTargetFov(SkyObject obj, double jd);

    /// <summary>Degrees for a zoom scale.</summary>
    float FovByScale(float scale);

    /// <summary>Dims what is drawn by the user's brightness and the light of the place.</summary>
    float SettingsFade();

    /// <summary>With the clock's next change an object comes to a place of the screen, in pixels from the middle.</summary>
    void Expect(SkyObject obj, Vector3D screenCenteredPos);

    /// <summary>Flies there in a second. The scale is that of the zoom; 0 opens the field to 90 degrees.</summary>
    void SetObserverCamera(SkyObject obj, float scale, Action? complete = null);
}
