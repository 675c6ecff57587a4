using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

// Runs the sensors that turn the view, and tells them where the observer stands.
public sealed partial class SkyCore : ICompassObserver
{
    private IGyroCompass? _compass;
    private OrvidSwitcher? _orvidSwitcher;
    private IRealityPlane? _reality;
    private bool _isSensing;

    private bool HasSensors => _compass != null && _orvidSwitcher is { IsAvailable: true };

    private void ConnectSensors()
    {
        (_compass, _orvidSwitcher, _reality) =
            (ServiceInitializer.Instance<IGyroCompass>(), ServiceInitializer.Instance<OrvidSwitcher>(), ServiceInitializer.Instance<IRealityPlane>());
        _compass?.CompassRequest = needs =>
        {
            if (needs)
                LocationManager.Instance?.AttachCompassListener(this);
            else
                LocationManager.Instance?.DetachCompassListener(this);
        };
    }

    private void UpdateSensors()
    {
        FollowDevices();
        if (!_isSensing || SkyCoreBase.Viewer is not { } viewer)
            return;
        var place = Place.CurrentLocation;
        _compass!.Update(place.Longitude, place.Latitude, place.Altitude, _orvidSwitcher!.On, _reality?.Opened == true, viewer.FieldOfView);
    }

    // A controller may come and go while the sky stands.
    private void FollowDevices()
    {
        if (_isSensing == HasSensors)
            return;
        _isSensing = !_isSensing;
        if (_isSensing)
        {
            _compass!.Start();
            return;
        }

        _compass?.Stop();
        _orvidSwitcher?.On = false;
    }

    private void PauseSensors(bool paused)
    {
        if (!_isSensing)
            return;
        if (paused)
        {
            _compass!.Stop();
            return;
        }
        _compass!.Resume();
        _compass.RestoreUserCalibration();
    }

    private void DisconnectSensors() => _compass?.CompassRequest = null;
}
