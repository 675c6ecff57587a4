using System.Numerics;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// The sky as a control.
public sealed partial class InterfaceScript
{
    private const float DefaultClickPoints = 5;

    private HandPace _pace;
    private ISkyCurveManager? _skyCurveManager;
    private ILocationProvider? _place;
    private bool _isTouching;

    // The press that goes on now only stopped the sky.
    private bool _hasStoppedSky;
    private bool _isPlaceKnown;

    // From where the sky was looked at last.
    private Location? _viewpoint;
    private Vector2 _begin;

    /// <summary>A twentieth of an inch.</summary>
    public override float ClickLimit => Device.Dpi > 0 ? Device.Dpi / 20 : DefaultClickPoints * PixelScale;

    private static ITouchController? Viewer => SkyCoreBase.Viewer as ITouchController;

    // While screens change, a picture of the sky is seen: it can't turn.
    private bool IsSkyOpen => IsMainScreenInteractive && _navigation is not { IsTransitInProgress: true, IsInterfaceShown: true };

    public override void OnBegin(Vector2 pos)
    {
        base.OnBegin(pos);
        _pace.Begin();
        _begin = pos;
        _isTouching = IsSkyOpen;
        _hasStoppedSky = SkyCoreBase.Viewer is SkyViewer { IsGliding: true };
        if (_isTouching)
            Viewer?.TouchBegin(pos);
        BeginHold(pos);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        if (_isTouching)
            Viewer?.TouchEnd();
        _isTouching = false;
        EndHold();
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        base.OnMove(pos, deltaPos);
        _pace.Move(deltaPos);
        if (!_isTouching)
            return;
        Viewer?.TouchMove(pos, deltaPos);
        if (Vector2.Distance(_begin, pos) >= StrayPoints * PixelScale)
            TakeFromSensors();
        EndHoldWhenAway(pos);
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        base.OnSlide(pos, deltaPos, deltaTime);
        if (_isTouching)
            Viewer?.TouchSlide(pos, _pace.Or(deltaPos), deltaTime);
    }

    public override void OnMove2(Vector2[] pos, Vector2[] deltaPos)
    {
        base.OnMove2(pos, deltaPos);
        if (!_isTouching)
            return;
        if (!RealityOpened || IsPictureAlone)
            Viewer?.TouchZoom(pos, deltaPos);
        Viewer?.TouchMove2(pos, deltaPos);
        EndHold();
    }

    public override void OnWheel(float wheel)
    {
        if (IsSkyOpen && (!RealityOpened || IsPictureAlone))
            Viewer?.TouchWheel(wheel, Input.Pointer);
        ForgetHold();
    }

    /// <summary>The path under a tap comes first, then a point of a drawn curve.</summary>
    public override void OnClick(Vector2 pos)
    {
        base.OnClick(pos);
        if (!_isTouching || _hasStoppedSky || _hasTakenPhoto || Viewer is not { } viewer || viewer.TrajectoryClick(pos))
            return;
        if ((_skyCurveManager ??= ServiceInitializer.Instance<ISkyCurveManager>())?.HitTest(pos) != true)
            _selection?.OnClick(pos.X, pos.Y);
    }

    /// <summary>Nobody shall begin with an empty corner of the sky. Many machines never learn their place, so the default one has to do until then.</summary>
    private void SetStartCoordinates()
    {
        new InitialCoordinatesHelper().SetInitialCoordinates();
        _place = ServiceInitializer.Instance<ISkyCore>()?.LocationProvider;
        _isPlaceKnown = _place is not { LocationIsDetermined: false };
        _viewpoint = _place?.CurrentLocation;
        _place?.CurrentLocationChanged += OnLocationChanged;
    }

    private void OnLocationChanged(Location location)
    {
        MainScreenControls.TimeMachine.ReloadView();

        // Whoever chooses a place comes back to a screen that is shown anew.
        _hasMoved |= !SkyScreen.IsUsed && _navigation?.OpenedStack is [.., IViewState or NavigationManager.MainScreenPanelState];
        if (SkyScreen.IsUsed)
            return;
        var (isFirst, hasSunk) = (!_isPlaceKnown, HasSunk(location));
        _isPlaceKnown = true;
        if (isFirst ? IsMainScreenInteractive : hasSunk)
            new InitialCoordinatesHelper().SetInitialCoordinates();
    }

    /// <summary>Below the horizon of another part of the Earth the chosen object would lead the view under the ground.</summary>
    private bool HasSunk(Location location)
    {
        // The device's own place strays, and somebody may look through the ground.
        if (_viewpoint != null && PlaceVisit.AreNear(_viewpoint, location))
            return false;
        _viewpoint = location;
        return _selection?.SelectedObject is { } chosen && ServiceInitializer.Instance<ISkyCore>() is { } sky
            && chosen.GetCorrectedAltitude(sky.TimeProvider.Jd, sky.Navigator) < 0;
    }
}
