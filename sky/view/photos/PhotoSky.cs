using Ostrel.Sky;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>
/// The sky in the state and size of a photo, from here until it is disposed: then place, time, view, choice and settings are the user's again.
/// </summary>
/// <remarks>One at a time. The sky needs a frame or two until all of it has followed.</remarks>
public sealed class PhotoSky : IDisposable
{
    /// <summary>A phone's photo doesn't tell its scale: its shorter side has so many points.</summary>
    private const float PhonePoints = 360;

    private readonly FullMetadata _live = MetadataConstructor.CreateMetadata();
    private readonly TemporaryMetadata _rest = MetadataConstructor.CreateTemporaryMetadata();
    private readonly QuaternionD? _rotation = Viewer?.Rotation;
    private readonly (double Min, double Max)? _range = Clock is { } clock ? (clock.MinJd, clock.MaxJd) : null;
    private readonly IDisposable _size;

    // Like the photo itself, no new picture of it has the ticks round the chosen object.
    private readonly SelectionScript? _selection = SceneObject.FindAny<SelectionScript>();
    private readonly float _markAlpha;
    private bool _isDisposed;

    /// <param name="width">Of the photo's picture, in pixels.</param>
    public PhotoSky(FullMetadata photo, int width, int height)
    {
        var scale = photo.General.PixelScale;
        _markAlpha = _selection?.MarkAlpha ?? 1;
        _selection?.SetMarkAlpha(0, true);
        _size = SkyScreen.Use(width, height, scale > 0 ? scale : Math.Min(width, height) / PhonePoints, photo.General.WindowScale);
        try
        {
            // A chosen satellite allows a few days only.
            Clock?.ResetMinMaxJd();
            MetadataConstructor.ApplyMetadata(photo, null);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    private static SkyViewer? Viewer => SkyCoreBase.Viewer as SkyViewer;
    private static ITimeProvider? Clock => ServiceInitializer.Instance<ISkyCore>()?.TimeProvider;

    public void Dispose()
    {
        if (_isDisposed)
            return;
        _isDisposed = true;
        try
        {
            MetadataConstructor.ApplyMetadata(_live, _rest);
        }
        finally
        {
            _size.Dispose();
            if (_selection.IsAlive())
                _selection!.SetMarkAlpha(_markAlpha, true);
        }

        if (_range is { } range && Clock is { } clock)
            (clock.MinJd, clock.MaxJd) = range;
        if (_rotation is { } rotation && Viewer is { } viewer)
        {
            // The record has the view's middle only, with the horizon level; and the window has another shape than the photo.
            viewer.Rotation = rotation;
            viewer.Scale = _live.General.Scale;
        }
    }
}
