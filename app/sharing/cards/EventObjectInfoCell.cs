using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>An object that takes part in an event: where it stands, how bright it is, and what is needed to see it.</summary>
public sealed class EventObjectInfoCell : Control
{
    private const float BetweenIcons = 4;

    // From the template.
    public SpriteText objectTitle { get; set; } = null!;
    public ObjectInfoUnitControl altitude { get; set; } = null!;
    public ObjectInfoUnitControl azimuth { get; set; } = null!;
    public ObjectInfoUnitControl visualMagnitude { get; set; } = null!;
    public Sprite eyeIcon { get; set; } = null!;
    public Sprite binocularIcon { get; set; } = null!;
    public Sprite telescopeIcon { get; set; } = null!;

    public void Init(SkyObject obj, IEventInfoProvider provider, SkyParams param)
    {
        var (navigator, objects) = (ServiceInitializer.Instance<ISkyCore>()!.Navigator, ServiceInitializer.Instance<IObjects>()!);
        objectTitle.Text = BaseSharing.ToUpperStringWithGreekCharacters(provider.SkyObjectsInfoProvider.GetTitle(obj) ?? "");
        var figures = provider.Figures(param, obj);
        figures?.RoundDirections(obj, navigator, param.Jd);
        Show(altitude, "ALT", "SHARING_ALTITUDE");
        Show(azimuth, "AZM", "SHARING_AZIMUTH");
        Show(visualMagnitude, "VISUAL_MAGNITUDE", "SHARING_VISUAL_MAGNITUDE");
        if (!visualMagnitude.SceneObject.Active)
        {
            // A radiant has no brightness: its two figures stand in the middle.
            (altitude.Anchor, altitude.BorderMax) = (azimuth.Anchor, altitude.BorderMax with { X = altitude.DesignSize.X });
            azimuth.BorderMin = azimuth.BorderMin with { X = azimuth.DesignSize.X };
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
        (Sprite Icon, bool IsOn)[] icons = [(eyeIcon, helps.Eye), (binocularIcon, helps.Binoculars), (telescopeIcon, helps.Telescope)];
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
