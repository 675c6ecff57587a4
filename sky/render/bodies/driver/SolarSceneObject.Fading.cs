namespace Ostrel.Sky;

// Which of the two bodies is seen. A swap takes several frames: both are active, and the old one goes when the new one is whole.
public partial class SolarSceneObject
{
    private DepthGroup? _depths;
    private bool _awaitsPictures;

    /// <summary>It is large enough for its globe, of which some pictures are still being read.</summary>
    public bool AwaitsGlobe => _awaitsPictures || _surfaceBody is { SceneObject.Active: true, IsFine: false };

    /// <summary>Begins with the globe where it is large enough and has its pictures. Without them the point stands in.</summary>
    public void InitSurfaceState()
    {
        if (!IsPoint && _surfaceBody is { IsReady: true } && SolarObject.Type != SkyObjectType.Satellite)
            ShowGlobe(_surfaceBody);
        else
            ChangeState(null, _pointBody);
    }

    /// <summary>Sun and Moon are no points from any distance, and one covers the other: they don't fade in, and keep their pictures.</summary>
    private bool IsAlwaysGlobe => SolarObject.MinAllowablePixelSize() <= 0;

    private void ShowGlobe(BaseBody globe)
    {
        if (IsAlwaysGlobe && !globe.SceneObject.Active)
        {
            _pointBody?.Vanish();
            globe.Opacity = 1;
        }

        // What was a star keeps its light until the globe has grown out of it.
        if (!IsAlwaysGlobe && _pointBody is PointBody { ReachesBeyondGlobe: true } point)
        {
            ChangeState(null, point);
            ChangeState(null, globe);
            point.Globe = globe.Opacity;
        }
        else
            ChangeState(_pointBody, globe);
    }

    /// <summary>One step of the fade from one body to the other.</summary>
    public void ChangeState(BaseBody? from, BaseBody? to)
    {
        if (to == null)
        {
            if (from is { SceneObject.Active: true })
                from.SceneObject.Active = false;
            return;
        }
        if (from is not { SceneObject.Active: true } && (from == null || to.SceneObject.Active))
        {
            // Also one that was about to fade out when the other rested, or left the sky half way.
            if (!to.SceneObject.Active)
                to.SceneObject.Active = true;
            if (to.Opacity < 1)
                to.OpacityState = true;
            return;
        }

        if (!to.SceneObject.Active)
        {
            if (from.SceneObject.Active)
                from.OpacityState = false;
            to.OpacityState = true;
            to.UpdateTransformation();
            to.SceneObject.Active = true;
        }
        else if (from.SceneObject.Active)
        {
            if (!to.OpacityState)
            {
                from.OpacityState = false;
                to.OpacityState = true;
            }
            else if (to.Opacity == 1)
            {
                from.SceneObject.Active = false;
                if (!IsBusy)
                    from.UnloadResources();
            }
        }
    }

    /// <summary>Gives the pictures back while nobody sees the object. It will begin as a point again.</summary>
    public void Rest()
    {
        if (_surfaceBody is not { IsReady: true } || IsBusy || IsAlwaysGlobe)
            return;
        _surfaceBody.UnloadResources();
        _surfaceBody.SceneObject.Active = false;
        _surfaceBody.Vanish();
        ChangeState(null, _pointBody);
    }

    protected override void OnUpdate()
    {
        if (SolarObject == null)
            return;
        SetTransform();
        _depths ??= SceneObject.Get<DepthGroup>();
        if (_depths != null)
            _depths.Radius = (float)Viewer.SurfaceRadius(SolarObject, TimeData.Jd) * (_surfaceBody?.Reach ?? 1);
        if (_pointBody == null)
            return;

        var isPoint = IsPoint;
        var isVisible = IsAlwaysVisible || Viewer.IsVisible(SolarObject, TimeData.Jd);
        _pointBody.IsVisible = isVisible;
        (_pointBody as PointBody)?.Globe = 0;
        if (_surfaceBody == null)
        {
            ChangeState(null, _pointBody);
            return;
        }
        _surfaceBody.IsVisible = isVisible;
        if (isPoint || (!isVisible && !SolarObject.HasLandingMission(InfoState.SkyObject, TimeData.Jd)))
            ChangeState(_surfaceBody, _pointBody);
        var isReady = _surfaceBody.IsReady;
        _awaitsPictures = !isPoint && isVisible && !isReady;
        if (isPoint)
            Preload(isReady);
        else if (!isVisible)
            return;
        else if (isReady)
            ShowGlobe(_surfaceBody);
        else
            _surfaceBody.LoadResources();
    }

    private bool IsBusy => SkyCoreBase.IsBusy(SolarObject, InfoState);

    /// <summary>Whoever selects a point soon zooms in: its globe is made ready, and given up when nobody wants it.</summary>
    private void Preload(bool isReady)
    {
        if (!isReady)
        {
            if (IsBusy && MayPreload)
                _surfaceBody!.LoadResources();
        }
        else if (!IsBusy && !_surfaceBody!.SceneObject.ActiveInHierarchy)
            _surfaceBody.UnloadResources();
    }
}
