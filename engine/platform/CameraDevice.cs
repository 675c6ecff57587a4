using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>A camera of the machine.</summary>
public sealed unsafe class CameraDevice
{
    // Many webcams give their largest pictures only five times a second.
    private const float SlowestRate = 15;

    private CameraDevice(SDL_CameraID id)
    {
        Id = id;
        Name = SDL_GetCameraName(id) ?? "";
        var side = SDL_GetCameraPosition(id);
        (FacesUser, FacesAway) =
            (side == SDL_CameraPosition.SDL_CAMERA_POSITION_FRONT_FACING, side == SDL_CameraPosition.SDL_CAMERA_POSITION_BACK_FACING);
        using var formats = SDL_GetCameraSupportedFormats(id);
        var sizes = new Dictionary<(int, int), CameraSize>();
        for (var i = 0; i < (formats?.Count ?? 0); i++)
        {
            var format = formats![i];
            var rate = format.framerate_denominator > 0 ? (float)format.framerate_numerator / format.framerate_denominator : 0;
            if (rate >= SlowestRate && rate > sizes.GetValueOrDefault((format.width, format.height)).FramesPerSecond)
                sizes[(format.width, format.height)] = new(format.width, format.height, rate);
        }
        Sizes = [.. sizes.Values.OrderBy(size => size.Pixels)];
    }

    public string Name { get; }

    /// <summary>Another one each time it is plugged in.</summary>
    internal SDL_CameraID Id { get; }

    /// <summary>It is still plugged in.</summary>
    public bool IsThere => Platform.Cameras.Devices.Any(device => device.Id == Id);

    /// <summary>Neither of the two is known of most webcams.</summary>
    public bool FacesUser { get; }
    public bool FacesAway { get; }

    /// <summary>The smallest first.</summary>
    public IReadOnlyList<CameraSize> Sizes { get; }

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
        var camera = SDL_OpenCamera(Id, &wanted);
        if (camera != null)
            return new CameraFeed(camera);
        Log.Warning($"The camera {Name} can't be opened: {SDL_GetError()}");
        return null;
    }

    /// <summary>In the order in which they were found. Any thread: a webcam may take its time to answer.</summary>
    internal static IReadOnlyList<CameraDevice> FindAll()
    {
        using var ids = SDL_GetCameras();
        var found = new List<SDL_CameraID>();
        for (var i = 0; i < (ids?.Count ?? 0); i++)
            found.Add(ids![i]);
        return [.. found.OrderBy(id => (uint)id).Select(id => new CameraDevice(id))];
    }
}
