using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>A camera of the machine.</summary>
public sealed unsafe class CameraDevice
{
    private readonly SDL_CameraID _id;

    private CameraDevice(SDL_CameraID id)
    {
        _id = id;
        Name = SDL_GetCameraName(id) ?? "";
        FacesUser = SDL_GetCameraPosition(id) == SDL_CameraPosition.SDL_CAMERA_POSITION_FRONT_FACING;
        using var formats = SDL_GetCameraSupportedFormats(id);
        var sizes = new SortedSet<(int Width, int Height)>();
        for (var i = 0; i < (formats?.Count ?? 0); i++)
            sizes.Add((formats![i].width, formats[i].height));
        Sizes = [.. sizes];
    }

    public string Name { get; }
    public bool FacesUser { get; }

    /// <summary>The smallest first.</summary>
    public IReadOnlyList<(int Width, int Height)> Sizes { get; }

    /// <summary>Starts it, at the size that comes nearest to the one wanted. Null if it can't be opened, for example because another program has it.</summary>
    public CameraFeed? Open(int width, int height, int framesPerSecond = 30)
    {
        var wanted = new SDL_CameraSpec
        {
            format = SDL_PIXELFORMAT_RGBA32,
            width = width,
            height = height,
            framerate_numerator = framesPerSecond,
            framerate_denominator = 1,
        };
        var camera = SDL_OpenCamera(_id, &wanted);
        if (camera != null)
            return new CameraFeed(camera);
        Log.Warning($"The camera {Name} can't be opened: {SDL_GetError()}");
        return null;
    }

    internal static IReadOnlyList<CameraDevice> FindAll()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_CAMERA))
            return [];
        using var ids = SDL_GetCameras();
        var cameras = new CameraDevice[ids?.Count ?? 0];
        for (var i = 0; i < cameras.Length; i++)
            cameras[i] = new CameraDevice(ids![i]);
        return cameras;
    }
}
