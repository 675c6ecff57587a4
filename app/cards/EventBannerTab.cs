using Ostrel.Service.Links;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What an event is: pictures, what takes part and when, texts and tips.</summary>
public sealed class EventBannerTab : InfoCardTab
{
    // Pictures and top block; then, after the texts, the extra picture.
    private const int BeginItemCount = 2, FixedItemCount = 3;

    private IEventInfoProvider? _eventInfoProvider;
    private bool _hasWikiLink;

    // For which place, time zone and language it was filled.
    private (Location?, AstronomyTimeZoneInfo?, string?) _filledFor;

    // From the template.
    public MediaPicturesController _mediaPictures { get; set; } = null!;
    public TextBlocksController _descriptionBlocksController { get; set; } = null!;
    public TextBlocksController _hintBlocksController { get; set; } = null!;
    public Control _wikiButtonContainer { get; set; } = null!;
    public Button _wikiButton { get; set; } = null!;
    public EventBannerTopBlock _topBlock { get; set; } = null!;

    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }
    public ObjectSelectedHandler? ObjectSelected { get; set; }
    public ViewAllConnectedObjectsEventHandler? ViewAllConnectedObjectsClicked { get; set; }
    public HrefClickedEventHandler? HrefClicked { get; set; }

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

    private int DescriptionCount => _descriptionBlocksController.BlocksCount;
    private int HintsBegin => FixedItemCount + DescriptionCount + (_hasWikiLink ? 1 : 0);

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
        _topBlock.SceneObject.Active = _wikiButtonContainer.SceneObject.Active = false;
        _mediaPictures.Init(provider);
        _topBlock.Init(provider, nowParam);
        _descriptionBlocksController.Init(provider.Description, null);
        _hintBlocksController.Init(provider.Hints, Localization.Localize("OBSERVATION_TIPS"));
        _hasWikiLink = !string.IsNullOrEmpty(provider.WikiLink);
        _wikiButton.SetTitle(Localization.Localize("INFO_CARD_WIKI_BUTTON_TEXT"));
        _resetContent = true;
    }

    public override void Reset()
    {
        _topBlock.Layout(this);
        base.Reset();
    }

    public override int ItemCount(int section) => HintsBegin + _hintBlocksController.BlocksCount;

    public override Control? CreateItem(int section, int index)
    {
        var afterTexts = index - BeginItemCount - DescriptionCount;
        return index switch
        {
            0 => _mediaPictures.Banner is { ShowPicture: true } banner ? banner : null,
            1 => _topBlock,
            _ when afterTexts < 0 => _descriptionBlocksController.GetBlock(index - BeginItemCount),
            _ when afterTexts == 0 => _mediaPictures.ExtraPicture is { ShowPicture: true } extra ? extra : null,
            _ when index < HintsBegin => _wikiButtonContainer,
            _ => _hintBlocksController.GetBlock(index - HintsBegin),
        };
    }

    public override float GetItemSpace(int section, int index)
    {
        var (width, height) = (Size(true).X, Size(true).Y);
        var afterTexts = index - BeginItemCount - DescriptionCount;
        switch (index)
        {
            case 0:
                if (_mediaPictures.Banner is not { ShowPicture: true } banner)
                    return 0;
                banner.SetHeight(width);
                return banner.DesignSize.Y;
            case 1:
                return HasTopBlock ? _topBlock.Height : 0;
        }

        if (afterTexts < 0)
            return _descriptionBlocksController.GetHeight(index - BeginItemCount, width, height);
        if (afterTexts == 0)
        {
            if (_mediaPictures.ExtraPicture is not { ShowPicture: true } extra)
                return 0;
            extra.SetHeight(width);
            return extra.GetHeight(width);
        }

        return index < HintsBegin ? _wikiButtonContainer.DesignSize.Y : _hintBlocksController.GetHeight(index - HintsBegin, width, height);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _topBlock.IsShown = HasTopBlock;
        _mediaPictures.ResetContent = () => _resetContent = true;
        _descriptionBlocksController.HrefClicked = _hintBlocksController.HrefClicked = href => HrefClicked?.Invoke(href);
        _topBlock.TagClicked += (_, index, _) =>
        {
            if (_eventInfoProvider?.RelatedObjects is { } objects && index < objects.Length)
                ObjectSelected?.Invoke(objects[index]);
        };
        _topBlock.MoreClicked += _ => ViewAllConnectedObjectsClicked?.Invoke();
        _topBlock.EventTimeClicked = (e, param) => EventTimeClicked?.Invoke(e, param);
        _topBlock.EventTimeLongPressed = (e, param) => EventTimeLongPressed?.Invoke(e, param);
        _wikiButton.OnButtonClick = _ =>
        {
            if (_eventInfoProvider?.WikiLink is { Length: > 0 } link)
                OpenURLManager.OpenURL(link);
        };
    }
}
