namespace Ostrel.Sky;

/// <summary>Takes pictures of the Moon as it looks from here at any moment.</summary>
public sealed class CalendarMoonPhoto : Component
{
    public event Action? ResourcesLoaded;

    public bool IsReady { get; private set; }
    public bool IsLoading { get; private set; }

    public void LoadResources() => ResourcesLoaded?.Invoke();

    public void UnloadResources() => IsReady = IsLoading = false;

    /// <param name="pixelSize">Width and height.</param>
    /// <returns>Null unless the Moon's pictures are there.</returns>
    public Texture? Capture(double jd, int pixelSize, CalendarMoonSurfaceParams? parameters = null) => null;
}
