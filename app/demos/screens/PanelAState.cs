/*
 * Carries a text to PanelA and picks the tab's icon template from the first deep-sky object. If
 * the objects, the icons or such an object are missing, no template is set here.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Its tab shows a deep-sky object.</summary>
internal sealed class PanelAState : BasePanelState<PanelA>, ISamplePanelState
{
    public PanelAState(string text) : base(NavigationSource.None)
    {
        Text = text;
        if (ServiceInitializer.Instance<IObjects>()?.SkyObjects<SkyObject>(SkyObjectType.DeepSpace).FirstOrDefault() is { } first)
            IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(first);
    }

    public string Text { get; set; }

    protected override string Icon => "list";
}
