using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

public sealed partial class SkyCore
{
    public ISelection? Selection { get; set; }

    private static SkyViewer? SkyViewer => SkyCoreBase.Viewer as SkyViewer;

    public void Select(SkyObject? obj)
    {
        if (Selection == null) return;
        if (obj != null && SkyViewer is { GyroScopeControlling: false } viewer) viewer.SetObserverCamera(obj, 0);
        Selection.SelectedObject = obj;
    }

    // The sky takes the new time first; then the view flies to where the object stands at that time.
    public void Select(SkyObject? obj, SkyParams param, bool now)
    {
        if (now) Time.Now = true;
        else Time.Jd = param.Jd;
        Dispatcher.Add(() => Select(obj));
    }

    public void Select(Vector2 radec, float scale, bool now)
    {
        if (Selection != null) Selection.SelectedObject = null;
        if (now) Time.Now = true;
        if (SkyViewer is not { } viewer) return;
        viewer.LookAt(SkyUtils.RaDecToWorld(radec.X, radec.Y));
        viewer.Scale = scale;
    }

    public void Select(Vector2 radec, float scale, SkyParams param)
    {
        if (SkyViewer is not { } viewer) return;
        viewer.SetTimeAndDirection(param.Jd, SkyUtils.RaDecToWorld(radec.X, radec.Y));
        viewer.Scale = scale;
    }
}
