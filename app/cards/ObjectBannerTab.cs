using Ostrel.NoctovaPro.Settings;
using Ostrel.Service.Links;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What an object is: pictures, what belongs to it, lasting figures, texts and tips.</summary>
public sealed class ObjectBannerTab : InfoCardTab
{
    // Picture, tags, figures, and the extra picture between the texts.
    private const int BeginItemCount = 3, FixedItemCount = 4;

    private IObjectInfoProvider? _objectInfoProvider;
    private BoolState? _isImperial, _isFahrenheit;
    private bool _hasWikiLink;

    // For which place and language it was filled.
    private (Location?, string?) _filledFor;

    // From the template.
    public MediaPicturesController _mediaPictures { get; set; } = null!;
    public TextBlocksController _descriptionBlocksController { get; set; } = null!;
    public TextBlocksController _hintBlocksController { get; set; } = null!;
    public Control _wikiButtonContainer { get; set; } = null!;
    public Button _wikiButton { get; set; } = null!;
    public Control _tagListContainer { get; set; } = null!;
    public TagList _tagList { get; set; } = null!;
    public Control _infoFigureItem { get; set; } = null!;
    public InfoFigureDataControl _infoFigure { get; set; } = null!;

    public ObjectSelectedHandler? ObjectSelected { get; set; }
    public ViewAllConnectedObjectsEventHandler? ViewAllConnectedObjectsClicked { get; set; }
    public HrefClickedEventHandler? HrefClicked { get; set; }

    /// <summary>Else the card shows the tags elsewhere.</summary>
    public bool HasTagList
    {
        get;
        set
        {
            field = value;
            _tagList.SceneObject.Active = value;
            _resetContent = true;
        }
    }

    private int DescriptionCount => _descriptionBlocksController.BlocksCount;
    private int HintsBegin => FixedItemCount + DescriptionCount + (_hasWikiLink ? 1 : 0);

    /// <summary>The same object keeps its content, unless place or language have changed.</summary>
    public void Init(IObjectInfoProvider provider)
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        var now = sky.SkyParamsProvider().Now;
        var filledFor = (now.Location, Localization.activeLanguage);
        if (_objectInfoProvider is { } old && old.CurrentObject.IsEqualTo(provider.CurrentObject) && filledFor == _filledFor)
        {
            // Units may have changed, and what is computed has.
            _objectInfoProvider = provider;
            UpdateFigures();
            return;
        }

        (_objectInfoProvider, _filledFor) = (provider, filledFor);
        _wikiButtonContainer.SceneObject.Active = false;
        _mediaPictures.Init(provider);
        _tagList.ShowFirst(provider.ConnectedObjectsTitleByMagnitude);
        _infoFigure.Init(provider.StaticFigures(now) ?? new([]));
        _descriptionBlocksController.Init(provider.Description, null);
        _hintBlocksController.Init(provider.Hints, Localization.Localize("OBSERVATION_TIPS"));
        _hasWikiLink = !string.IsNullOrEmpty(provider.WikiLink);
        _wikiButton.SetTitle(Localization.Localize("INFO_CARD_WIKI_BUTTON_TEXT"));
        _resetContent = true;
    }

    public override void Reset()
    {
        _tagListContainer.Layout(this);
        base.Reset();
    }

    public override int ItemCount(int section) => HintsBegin + _hintBlocksController.BlocksCount;

    public override Control? CreateItem(int section, int index)
    {
        var afterTexts = index - BeginItemCount - DescriptionCount;
        return index switch
        {
            0 => _mediaPictures.Banner is { ShowPicture: true } banner ? banner : null,
            1 => HasTagList ? _tagListContainer : null,
            2 => _infoFigureItem,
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
                return HasTagList && _tagList.Height > 0 ? _tagList.Height + _tagList.BorderMin.Y + _tagList.BorderMax.Y : 0;
            case 2:
                return _infoFigure.GetHeight(width) + _infoFigure.BorderMin.Y + _infoFigure.BorderMax.Y;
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
        _tagList.SceneObject.Active = HasTagList;
        _mediaPictures.ResetContent = () => _resetContent = true;
        _descriptionBlocksController.HrefClicked = _hintBlocksController.HrefClicked = href => HrefClicked?.Invoke(href);
        _tagList.TagClicked += OnTagClicked;
        _tagList.MoreClicked += OnMoreClicked;
        _wikiButton.OnButtonClick = _ =>
        {
            if (_objectInfoProvider?.WikiLink is { Length: > 0 } link)
                OpenURLManager.OpenURL(link);
        };
        if (ServiceInitializer.Instance<IUnitSettings>() is not { } units)
            return;
        (_isImperial, _isFahrenheit) = (units.IsImperial, units.IsFahrenheit);
        _isImperial.ValueChanged += UpdateFigures;
        _isFahrenheit.ValueChanged += UpdateFigures;
    }

    protected override void OnDestroy()
    {
        _isImperial?.ValueChanged -= UpdateFigures;
        _isFahrenheit?.ValueChanged -= UpdateFigures;
        base.OnDestroy();
    }

    private void OnTagClicked(ITagList list, int index, string tag)
    {
        if (_objectInfoProvider?.ConnectedObjectsByMagnitude is { } objects && index < objects.Length)
            ObjectSelected?.Invoke(objects[index]);
    }

    private void OnMoreClicked(ITagList list) => ViewAllConnectedObjectsClicked?.Invoke();

    private void UpdateFigures()
    {
        if (_objectInfoProvider is not { } provider || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        _infoFigure.UpdateFigures(provider.StaticFigures(sky.SkyParamsProvider().Now) ?? new([]));
        _resetContent = true;
    }
}
