using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What an event is: pictures, what takes part and when, texts and tips.</summary>
public sealed class EventBannerTab : BannerTab
{
    private IEventInfoProvider? _eventInfoProvider;

    // For which place, time zone and language it was filled.
    private (Location?, AstronomyTimeZoneInfo?, string?) _filledFor;

    // From the template.
    public EventBannerTopBlock TopBlock { get; set; } = null!;

    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }

    /// <summary>Else the card shows it elsewhere.</summary>
    public bool HasTopBlock
    {
        get;
        set
        {
            field = value;
            TopBlock.IsShown = value;
            NeedsReset = true;
        }
    }

    protected override int RowCount => 1;

    /// <summary>The same event keeps its content, unless place, time zone or language have changed.</summary>
    public void Init(SkyParams nowParam, IEventInfoProvider provider)
    {
        var filledFor = (nowParam.Location, nowParam.TimeZone, Localization.ActiveLanguage);
        if (_eventInfoProvider is { } old && old.CurrentEvent.Equals(provider.CurrentEvent) && filledFor == _filledFor)
        {
            TopBlock.CheckStylesMod(old, nowParam);
            return;
        }

        (_eventInfoProvider, _filledFor) = (provider, filledFor);
        TopBlock.SceneObject.Active = false;
        MediaPictures.Init(provider);
        TopBlock.Init(provider, nowParam);
        ShowTexts(provider, provider.CurrentEvent.Type.IsSolarEclipse());
    }

    public override void Reset()
    {
        TopBlock.Layout(this);
        base.Reset();
    }

    protected override Control Row(int index) => TopBlock;
    protected override float RowHeight(int index, float width) => HasTopBlock ? TopBlock.Height : 0;

    protected override void OnCreate()
    {
        base.OnCreate();
        TopBlock.IsShown = HasTopBlock;
        TopBlock.TagClicked += (_, index, _) => SelectObject(_eventInfoProvider?.RelatedObjects, index);
        TopBlock.MoreClicked += _ => ViewAllConnectedObjectsClicked?.Invoke();
        TopBlock.EventTimeClicked = (e, param) => EventTimeClicked?.Invoke(e, param);
        TopBlock.EventTimeLongPressed = (e, param) => EventTimeLongPressed?.Invoke(e, param);
    }
}
