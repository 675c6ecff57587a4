using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>A meteor as one streak from its tail to its head.</summary>
public sealed class SimpleMeteorLightScript : BaseMeteorLightScript
{
    private static readonly PropertyId _colorId = "_Color";

    private ISkySettings? _settings;
    private MeshRenderer? _renderer;

    protected override void OnStart() => (_settings, _renderer) = (ServiceInitializer.Instance<ISkySettings>(), SceneObject.Get<MeshRenderer>());

    // After the camera, and after the meteor has moved.
    protected override void OnLateUpdate()
    {
        if (Light is not { } track || SkyCoreBase.Viewer is not { } viewer)
            return;
        var (middle, streak) = ((track.TailPosition + track.HeadPosition) / 2, track.HeadPosition - track.TailPosition);
        SceneObject.Position = viewer.AstroToScene((Vector3D)middle, fixedCameraMode: true, ignoreViewerPosition: true);
        SceneObject.Rotation = viewer.AstroToScene(QuaternionD.LookRotation(((Vector3D)middle).Normalized, ((Vector3D)streak).Normalized),
            fixedCameraMode: true);

        var fade = _settings == null ? 1 : SkyUtils.SettingsFade(_settings);
        var width = fade * (float)(viewer.Tan * middle.Length() * LineWidth * Utils.PixelScale(0) * 2 / viewer.Height) * track.Scale;
        SceneObject.LocalScale = new Vector3(width, streak.Length() * track.Scale, width);
        _renderer?.Material?.Set(_colorId, GetColor(fade * track.Alpha));
    }
}
