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
    public Control TagListContainer { get; set; } = null!;
    public TagList TagList { get; set; } = null!;
    public Control InfoFigureItem { get; set; } = null!;
    public InfoFigureDataControl InfoFigure { get; set; } = null!;

    /// <summary>Else the card shows the tags elsewhere.</summary>
    public bool HasTagList
    {
        get;
        set
        {
            field = value;
            TagList.SceneObject.Active = value;
            NeedsReset = true;
        }
    }

    protected override int RowCount => 2;

    /// <summary>The same object keeps its content, unless place or language have changed.</summary>
    public void Init(IObjectInfoProvider provider)
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        var now = sky.SkyParamsProvider().Now;
        var filledFor = (now.Location, Localization.ActiveLanguage);
        if (_objectInfoProvider is { } old && old.CurrentObject.IsEqualTo(provider.CurrentObject) && filledFor == _filledFor)
        {
            // Units may have changed, and what is computed has.
            _objectInfoProvider = provider;
            UpdateFigures();
            return;
        }

        (_objectInfoProvider, _filledFor) = (provider, filledFor);
        MediaPictures.Init(provider);
        _tagged = provider.ConnectedObjectsByMagnitude;
        TagList.ShowFirst(provider.ConnectedObjectsTitleByMagnitude);
        InfoFigure.Init(provider.StaticFigures(now) ?? new([]));
        ShowTexts(provider, provider.CurrentObject is PlanetSolarObject { Id: BodyId.Sun });
    }

    public override void Reset()
    {
        TagListContainer.Layout(this);
        base.Reset();
    }

    protected override Control? Row(int index)
    {
        if (index == 1)
            return InfoFigureItem;
        return HasTagList ? TagListContainer : null;
    }

    protected override float RowHeight(int index, float width)
    {
        if (index == 1)
            return InfoFigure.GetHeight(width) + InfoFigure.BorderMin.Y + InfoFigure.BorderMax.Y;
        return HasTagList && TagList.Height > 0 ? TagList.Height + TagList.BorderMin.Y + TagList.BorderMax.Y : 0;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        TagList.SceneObject.Active = HasTagList;
        TagList.TagClicked += (_, index, _) => SelectObject(_tagged, index);
        TagList.MoreClicked += _ => ViewAllConnectedObjectsClicked?.Invoke();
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
        InfoFigure.UpdateFigures(provider.StaticFigures(sky.SkyParamsProvider().Now) ?? new([]));
        NeedsReset = true;
    }
}
