using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>The moving picture of an open camera.</summary>
public sealed unsafe class CameraFeed : IDisposable
{
    private SDL_Camera* _camera;

    internal CameraFeed(SDL_Camera* camera) => _camera = camera;

    /// <summary>The last picture; none before the first has come, which takes some frames.</summary>
    public Texture? Texture { get; private set; }

    /// <summary>Some systems ask the user when a camera is opened: unknown until the answer.</summary>
    public bool? IsAllowed => (int)SDL_GetCameraPermissionState(_camera) switch { 0 => null, var answer => answer > 0 };

    /// <summary>Takes a picture that has arrived since the last call; false if there is none.</summary>
    public bool Read()
    {
        ulong time;
        var frame = _camera == null ? null : SDL_AcquireCameraFrame(_camera, &time);
        if (frame == null)
            return false;
        if (Texture?.Width != frame->w || Texture.Height != frame->h)
        {
            Texture?.Dispose();
            Texture = new Texture(frame->w, frame->h, PixelFormat.Rgba8) { Name = "camera" };
        }

        // The camera begins with the top row, textures with the bottom one.
        var pixels = Texture.Pixels();
        var row = frame->w * 4;
        for (var y = 0; y < frame->h; y++)
            new ReadOnlySpan<byte>((byte*)frame->pixels + y * frame->pitch, row).CopyTo(pixels[((frame->h - 1 - y) * row)..]);
        Texture.Upload();
        SDL_ReleaseCameraFrame(_camera, frame);
        return true;
    }

    public void Dispose()
    {
        if (_camera != null)
            SDL_CloseCamera(_camera);
        _camera = null;
        Texture?.Dispose();
        Texture = null;
    }
}
