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
    public EventBannerTopBlock _topBlock { get; set; } = null!;

    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }

    /// <summary>Else the card shows it elsewhere.</summary>
    public bool HasTopBlock
    {
        get;
        set
        {
            field = value;
            _topBlock.IsShown = value;
            _resetContent = true;
        }
    }

    protected override int RowCount => 1;

    /// <summary>The same event keeps its content, unless place, time zone or language have changed.</summary>
    public void Init(SkyParams nowParam, IEventInfoProvider provider)
    {
        var filledFor = (nowParam.Location, nowParam.TimeZone, Localization.activeLanguage);
        if (_eventInfoProvider is { } old && old.CurrentEvent.Equals(provider.CurrentEvent) && filledFor == _filledFor)
        {
            _topBlock.CheckStylesMod(old, nowParam);
            return;
        }

        (_eventInfoProvider, _filledFor) = (provider, filledFor);
        _topBlock.SceneObject.Active = false;
        _mediaPictures.Init(provider);
        _topBlock.Init(provider, nowParam);
        ShowTexts(provider, provider.CurrentEvent.Type.IsSolarEclipse());
    }

    public override void Reset()
    {
        _topBlock.Layout(this);
        base.Reset();
    }

    protected override Control Row(int index) => _topBlock;
    protected override float RowHeight(int index, float width) => HasTopBlock ? _topBlock.Height : 0;

    protected override void OnCreate()
    {
        base.OnCreate();
        _topBlock.IsShown = HasTopBlock;
        _topBlock.TagClicked += (_, index, _) => SelectObject(_eventInfoProvider?.RelatedObjects, index);
        _topBlock.MoreClicked += _ => ViewAllConnectedObjectsClicked?.Invoke();
        _topBlock.EventTimeClicked = (e, param) => EventTimeClicked?.Invoke(e, param);
        _topBlock.EventTimeLongPressed = (e, param) => EventTimeLongPressed?.Invoke(e, param);
    }
}
