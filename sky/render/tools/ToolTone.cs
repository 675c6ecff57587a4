using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>The colours of what is drawn round the middle of the view: like the names there it turns dark before a bright sky.</summary>
internal static class ToolTone
{
    /// <summary>What they follow, besides the style.</summary>
    public static (((float, float), (float, float)) Tones, bool IsBelow) Now => (SkyObjectCaption.Tones, IsBelow);

    private static bool IsBelow => SkyCoreBase.Viewer is { } viewer && SkyCoreBase.Navigator is { } navigator
        && ServiceInitializer.Instance<ITimeManager>() is { } time && Vector3D.Dot(viewer.Forward, navigator.Up(time.Jd)) < 0;

    public static Color ByKey(string key) => SkyObjectCaption.Toned(Styles.Instance.ColorByKey(key), IsBelow);
}
