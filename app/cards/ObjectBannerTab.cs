using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What an object is: pictures, what belongs to it, lasting figures, texts and tips.</summary>
public sealed class ObjectBannerTab : BannerTab
{
    private IObjectInfoProvider? _objectInfoProvider;
    private BoolState? _isImperial, _isFahrenheit;

    // What the tags name. Their order is that of their brightness, which changes.
    private SkyObject[] _tagged = [];

    // For which place and language it was filled.
    private (Location?, string?) _filledFor;

    // From the template.
    public Control _tagListContainer { get; set; } = null!;
    public TagList _tagList { get; set; } = null!;
    public Control _infoFigureItem { get; set; } = null!;
    public InfoFigureDataControl _infoFigure { get; set; } = null!;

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

    protected override int RowCount => 2;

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
        _mediaPictures.Init(provider);
        _tagged = provider.ConnectedObjectsByMagnitude;
        _tagList.ShowFirst(provider.ConnectedObjectsTitleByMagnitude);
        _infoFigure.Init(provider.StaticFigures(now) ?? new([]));
        ShowTexts(provider, provider.CurrentObject is PlanetSolarObject { id: BodyId.Sun });
    }

    public override void Reset()
    {
        _tagListContainer.Layout(this);
        base.Reset();
    }

    protected override Control? Row(int index)
    {
        if (index == 1)
            return _infoFigureItem;
        return HasTagList ? _tagListContainer : null;
    }

    protected override float RowHeight(int index, float width)
    {
        if (index == 1)
            return _infoFigure.GetHeight(width) + _infoFigure.BorderMin.Y + _infoFigure.BorderMax.Y;
        return HasTagList && _tagList.Height > 0 ? _tagList.Height + _tagList.BorderMin.Y + _tagList.BorderMax.Y : 0;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _tagList.SceneObject.Active = HasTagList;
        _tagList.TagClicked += (_, index, _) => SelectObject(_tagged, index);
        _tagList.MoreClicked += _ => ViewAllConnectedObjectsClicked?.Invoke();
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

    private void UpdateFigures()
    {
        if (_objectInfoProvider is not { } provider || ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        _infoFigure.UpdateFigures(provider.StaticFigures(sky.SkyParamsProvider().Now) ?? new([]));
        _resetContent = true;
    }
}
