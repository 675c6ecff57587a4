using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>The cameras that are plugged in. They are looked for on a worker, at the first question and whenever one comes or goes.</summary>
public sealed class CameraList
{
    private bool _wasAsked;

    // Counts the looks: an answer that comes after the next one began is late.
    private int _look;

    internal CameraList() { }

    /// <summary>Another camera is there, or one is gone.</summary>
    public event Action? Changed;

    /// <summary>Empty until the first answer has come.</summary>
    public IReadOnlyList<CameraDevice> Devices
    {
        get
        {
            if (!_wasAsked && Platform.IsOnDesktop)
            {
                _wasAsked = true;
                if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_CAMERA))
                    Refresh();
            }
            return field;
        }
        private set;
    } = [];

    internal void Clear() => (_wasAsked, Devices, Changed) = (false, [], null);

    /// <summary>The window library tells that a camera has come or gone.</summary>
    internal void Refresh()
    {
        if (!_wasAsked)
            return;
        var look = ++_look;
        Task.Run(() =>
        {
            var devices = CameraDevice.FindAll();
            Engine.MainThread.Post(_ =>
            {
                // After a sleep of the machine the same camera may be another device.
                if (!_wasAsked || look != _look || Devices.Select(device => device.Id).SequenceEqual(devices.Select(device => device.Id)))
                    return;
                Devices = devices;
                Changed?.Invoke();
            }, null);
        });
    }
}
