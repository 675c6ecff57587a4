using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Lies over the sky while the user turns it to the side that interests them, and says which one that is.</summary>
public sealed class VisibleTonightDirection : Control
{
    // From the horizon to the zenith.
    private const float MiddleAltitude = 45;

    private int _shownDegrees = -1;
    private double _azimuth;
    private float _fov;

    public event DirectionPickedCompletionHandler? DirectionSelected;

    // From the template.
    public SpriteText Degrees { get; set; } = null!;
    public SpriteText Direction { get; set; } = null!;
    public Button ButtonOk { get; set; } = null!;

    /// <summary>Takes the whole sky.</summary>
    public Button ButtonCancel { get; set; } = null!;

    public override void OnLayout()
    {
        base.OnLayout();
        if (SkyCoreBase.Viewer is not ISkyCamera viewer || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        _azimuth = MathEx.CircleRemainder(SkyUtils.Azimuth(viewer.Forward, sky.Navigator.LookRotation(sky.TimeProvider.Jd)), 360);
        _fov = viewer.HorizontalFieldOfView;
        if (_shownDegrees == (int)_azimuth)
            return;
        _shownDegrees = (int)_azimuth;
        (Degrees.Text, Direction.Text) = ($"{_shownDegrees}°", FormatUtils.FormatDirection(_azimuth));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ButtonOk.OnButtonClick = _ => Select(new((float)_azimuth, MiddleAltitude), new(_fov / 2, MiddleAltitude));

        // No cancelling: that would leave the old direction.
        ButtonCancel.OnButtonClick = _ => Select(default, default);
    }

    private void Select(Vector2 picked, Vector2 tolerance) => DirectionSelected?.Invoke(DirectionSelectionStatus.Completed, picked, tolerance);
}
