namespace Ostrel.Sky;

/// <summary>Takes pictures of the Moon as it looks from here at any moment.</summary>
/// <remarks>Whoever loads its resources unloads them once: they go with the last user.</remarks>
public sealed class CalendarMoonPhoto : Component
{
    // About the true distance of the Moon, for the limb of a nearer one hides what is seen.
    private const float FieldOfView = 0.5f;

    private static readonly Layer _studio = Layer.Named("MoonPhoto");

    private CalendarMoonSurface? _moonSurface;
    private Camera? _camera;
    private Effects? _effects;
    private int _users;

    public event Action? ResourcesLoaded;

    public bool IsReady => _moonSurface.IsAlive() && _moonSurface.IsReady;
    public bool IsLoading { get; private set; }

    public void LoadResources()
    {
        if (_users++ > 0 || !_moonSurface.IsAlive())
            return;
        IsLoading = true;
        _moonSurface.SceneObject.Active = true;
        _moonSurface.LoadResources();
    }

    public void UnloadResources()
    {
        if (_users == 0 || --_users > 0)
            return;
        IsLoading = false;
        if (!_moonSurface.IsAlive())
            return;
        _moonSurface.UnloadResources();
        _moonSurface.SceneObject.Active = false;
    }

    /// <param name="pixelSize">Width and height.</param>
    /// <returns>Null unless the Moon's pictures are there. It belongs to the caller, and is premultiplied like all pictures here.</returns>
    public Texture? Capture(double jd, int pixelSize, CalendarMoonSurfaceParams? parameters = null)
    {
        if (!(jd > 0) || pixelSize < 1 || !IsReady || _camera is not { } camera || !Gpu.IsOpen)
            return null;
        _moonSurface!.SetParams(jd, parameters);

        // Its limb would have steps: of a larger picture each four pixels become one.
        var target = RenderTarget.Take(2 * pixelSize, 2 * pixelSize);
        camera.Target = target;
        camera.Render();
        camera.Target = null;
        var smooth = RenderTarget.Take(pixelSize, pixelSize, 0);
        Gpu.Copy(target, smooth);
        target.Return();
        var picture = _effects?.ToTexture2D(smooth, PixelFormat.Rgba8) ?? smooth.Read(PixelFormat.Rgba8);
        smooth.Return();
        return picture;
    }

    protected override void OnCreate()
    {
        _effects = ServiceInitializer.Instance<Effects>();
        _moonSurface = new SceneObject("Moon", SceneObject) { Active = false, Layer = _studio }.Add<CalendarMoonSurface>();
        _moonSurface.ResourcesLoaded += () =>
        {
            IsLoading = false;
            ResourcesLoaded?.Invoke();
        };

        // A ball of radius 1 fills the picture.
        var distance = 1 / MathF.Sin(float.DegreesToRadians(FieldOfView / 2));
        _camera = new SceneObject("Camera", SceneObject) { LocalPosition = new(0, 0, -distance) }.Add<Camera>(camera =>
        {
            (camera.Enabled, camera.FieldOfView, camera.Near, camera.Far) = (false, FieldOfView, distance - 2, distance + 2);
            (camera.Clear, camera.Background) = (Clear.Color, new Color(0, 0, 0, 0));
            camera.Layers.Clear();
            camera.Layers.Add(_studio);
        });
    }
}
