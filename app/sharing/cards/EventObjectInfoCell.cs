using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>An object that takes part in an event: where it stands, how bright it is, and what is needed to see it.</summary>
public sealed class EventObjectInfoCell : Control
{
    private const float BetweenIcons = 4;

    // From the template.
    public SpriteText ObjectTitle { get; set; } = null!;
    public ObjectInfoUnitControl Altitude { get; set; } = null!;
    public ObjectInfoUnitControl Azimuth { get; set; } = null!;
    public ObjectInfoUnitControl VisualMagnitude { get; set; } = null!;
    public Sprite EyeIcon { get; set; } = null!;
    public Sprite BinocularIcon { get; set; } = null!;
    public Sprite TelescopeIcon { get; set; } = null!;

    public void Init(SkyObject obj, IEventInfoProvider provider, SkyParams param)
    {
        var (navigator, objects) = (ServiceInitializer.Instance<ISkyCore>()!.Navigator, ServiceInitializer.Instance<IObjects>()!);
        ObjectTitle.Text = BaseSharing.ToUpperStringWithGreekCharacters(provider.SkyObjectsInfoProvider.GetTitle(obj) ?? "");
        var figures = provider.Figures(param, obj);
        figures?.RoundDirections(obj, navigator, param.Jd);
        Show(Altitude, "ALT", "SHARING_ALTITUDE");
        Show(Azimuth, "AZM", "SHARING_AZIMUTH");
        Show(VisualMagnitude, "VISUAL_MAGNITUDE", "SHARING_VISUAL_MAGNITUDE");
        if (!VisualMagnitude.SceneObject.Active)
        {
            // A radiant has no brightness: its two figures stand in the middle.
            (Altitude.Anchor, Altitude.BorderMax) = (Azimuth.Anchor, Altitude.BorderMax with { X = Altitude.DesignSize.X });
            Azimuth.BorderMin = Azimuth.BorderMin with { X = Azimuth.DesignSize.X };
        }

        ShowIcons(obj.Visibility(objects, param, navigator));

        void Show(ObjectInfoUnitControl unit, string key, string name)
        {
            var index = figures == null ? -1 : Array.IndexOf(figures.Keys, key);
            unit.SceneObject.Active = index >= 0;
            if (index >= 0)
                unit.Show(Localization.Localize(name, "share"), figures!.Values[index]);
        }
    }

    /// <summary>Those that help stand in the middle, side by side.</summary>
    private void ShowIcons((bool Eye, bool Binoculars, bool Telescope) helps)
    {
        (Sprite Icon, bool IsOn)[] icons = [(EyeIcon, helps.Eye), (BinocularIcon, helps.Binoculars), (TelescopeIcon, helps.Telescope)];
        var shown = icons.Count(static it => it.IsOn);
        var place = 0;
        foreach (var (icon, isOn) in icons)
        {
            icon.SceneObject.Active = isOn;
            if (isOn)
                icon.BorderMin = new((2 * place++ - shown + 1) * (icon.DesignSize.X + BetweenIcons), 0);
        }
    }
}
