using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The small scene of the solar system as a whole.</summary>
public sealed class SpaceContainer : Component
{
    private const double SecondsOfComing = 1.1;

    private SingleTimeData? _timeData;
    private int _firstFrame;
    private double _begin;

    // Set in the template.
    public SpaceViewer Viewer { get; set; } = null!;
    public SpaceSolarScript SolarScript { get; set; } = null!;
    public Camera ObserverCamera { get; set; } = null!;

    /// <summary>Whether all of it has been drawn once.</summary>
    public bool IsComplete => Clock.Frame > _firstFrame + 1;

    /// <summary>The first one fixes the direction of view.</summary>
    public ITimeData? TimeData
    {
        get => Viewer.TimeData;
        set
        {
            if (value == null)
                return;
            if (_timeData != null)
            {
                _timeData.UpdateTimeData(value);
                return;
            }
            _timeData = new(value);
            Viewer.TimeData = _timeData;
            SolarScript.Init(_timeData);
        }
    }

    public SolarObject? SolarObject
    {
        get => Viewer.SelectedObject;
        set
        {
            if (value == Viewer.SelectedObject)
                return;
            if (Viewer.SelectedObject is { } before)
                SolarScript.RemoveObject(before);
            if (value != null)
                SolarScript.AddObject(value);
            Viewer.SelectedObject = value;
        }
    }

    /// <summary>Whether names and orbits have come in.</summary>
    public bool IsSettled => Clock.Game > _begin + SecondsOfComing;

    protected override void OnCreate() => (_firstFrame, _begin) = (Clock.Frame, Clock.Game);

    /// <summary>One clock for the whole scene, behind which the real one may be exchanged.</summary>
    private sealed class SingleTimeData(ITimeData timeData) : ITimeData
    {
        private ITimeData _timeData = timeData;

        public double NowJd => _timeData.NowJd;
        public double Jd => _timeData.Jd;
        public double JdStep => _timeData.JdStep;
        public bool NowMode => _timeData.NowMode;

        public void UpdateTimeData(ITimeData timeData) => _timeData = timeData;
    }
}
