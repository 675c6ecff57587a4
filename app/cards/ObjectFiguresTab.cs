using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Where an object stands at the card's moment: a graph or the view from space, and the figures that change.</summary>
public sealed class ObjectFiguresTab : InfoCardTab
{
    private const int BeginItemCount = 2;
    private const float OneLine = 20, TwoLines = 44;

    private static readonly string[] _labels = ["INFO_TAB_ALTITUDE", "INFO_TAB_MAGNITUDE", "INFO_TAB_SPACEVIEW"];

    private IObjectInfoProvider? _infoProvider;
    private ObjectInfoCardState? _state;
    private string[] _localizedTags = [];

    // From the template.
    public SpriteText Title { get; set; } = null!;
    public Control TitleContainer { get; set; } = null!;
    public AnimatedTabControl Tab { get; set; } = null!;
    public Control TabContainer { get; set; } = null!;
    public FigureTabContentContainer FigureTabContentContainer { get; set; } = null!;
    public InfoFiguresDataController FiguresController { get; set; } = null!;

    /// <summary>The room above the row of tabs in one column (X) and in two (Y).</summary>
    public Vector2 TabBorderMax { get; set; }

    public ObjectTimeClickedHandler? JdLongPressed { get; set; }
    public ObjectSpaceClickedHandler? ObjectSpaceClicked { get; set; }

    /// <summary>Else the card shows the tabs elsewhere, or there is only the altitude.</summary>
    public bool HasTabs
    {
        get;
        set
        {
            field = value;
            Tab.SceneObject.Active = value;
            NeedsReset = true;
        }
    }

    /// <summary>The tab whose content is shown.</summary>
    public string Selected => Tab.Selected;

    /// <summary>Tabs say it themselves, wherever they stand.</summary>
    private bool HasTitle => _infoProvider is { IsInTheSky: true } provider && !IsTabsAvailable(provider);

    /// <summary>A satellite with old elements has no place to show.</summary>
    private bool HasContent => _infoProvider is { IsInTheSky: true } provider && provider.IsValidAppearanceExists(0);

    public static bool IsTabsAvailable(IObjectInfoProvider provider) => provider.HasMagnitudeGraph || provider.HasSpaceView;

    /// <summary>Gives a row of tabs its titles.</summary>
    public void InitTabs(IObjectInfoProvider provider, AnimatedTabControl tabControl)
    {
        if (_infoProvider != provider)
            _infoProvider = null;

        // Only what has a magnitude graph is seen in space.
        var count = provider.HasSpaceView ? 3 : provider.HasMagnitudeGraph ? 2 : 1;
        _localizedTags = Array.ConvertAll(_labels[..count], label => Localization.Localize(label));
        tabControl.Init(_localizedTags);
        WordTabs.Fit(tabControl);
    }

    public void Init(ObjectInfoCardState state, SkyParams param, IObjectInfoProvider provider, ITimeProvider timeProvider)
    {
        _state = state;
        InitTabs(provider, Tab);
        _infoProvider = provider;
        FiguresController.InitFigures(param, provider, timeProvider);
        FigureTabContentContainer.Init(param, provider, timeProvider);
        (FigureTabContentContainer.JdLongPressed, FigureTabContentContainer.ObjectSpaceClicked) = (JdLongPressed, ObjectSpaceClicked);
        NeedsReset = true;
        UpdateTabContentMode(state.FiguresTabName);
    }

    /// <summary>Shows what a tab stands for; one that this object doesn't have gives way to the altitude.</summary>
    public void UpdateTabContentMode(string selected)
    {
        if (_infoProvider is not { } provider)
            return;
        var type = selected switch
        {
            "0" => ObjectTabContentType.AltitudeGraph,
            "1" when provider.HasMagnitudeGraph => ObjectTabContentType.MagnitudeGraph,
            "2" when provider.HasMagnitudeGraph && provider.HasSpaceView => ObjectTabContentType.SpaceView,
            "1" or "2" => ObjectTabContentType.AltitudeGraph,
            _ => throw new ArgumentException("There is no such tab", nameof(selected)),
        };
        var name = ObjectInfoCardState.GetFiguresTabName(type);
        if (Tab.Selected != name)
            Tab.SelectElement(name, false);
        Title.Text = HasContent ? _localizedTags[(int)type] : Localization.Localize("PASSES_NO_ORBIT");
        Title.DesignSize = new(0, HasContent ? OneLine : TwoLines);
        FigureTabContentContainer.ChangeMode(type);
    }

    public override int ItemCount(int section) => FiguresController.FiguresCount + BeginItemCount;

    public override Control? CreateItem(int section, int index) => index switch
    {
        0 => HasTabs ? TabContainer : HasTitle ? TitleContainer : null,
        1 => HasContent ? FigureTabContentContainer : null,
        _ => FiguresController.GetFigure(index - BeginItemCount),
    };

    public override float GetItemSpace(int section, int index) => index switch
    {
        0 => HasTabs ? Tab.DesignSize.Y + Tab.BorderMin.Y + Tab.BorderMax.Y
            : HasTitle ? Title.DesignSize.Y + Title.BorderMin.Y + Title.BorderMax.Y : 0,
        1 => HasContent ? FigureTabContentContainer.Height(Size(true).X) : 0,
        _ => FiguresController.GetHeight(index - BeginItemCount, Size(true).X),
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        Title.Text = Localization.Localize(_labels[0]);
        Tab.OnElementSelected += OnTabSelected;
        FiguresController.RowsChanged = () => NeedsReset = true;
        Orientation.Instance?.OrientationChanged += OnOrientationChanged;
        OnOrientationChanged();
    }

    protected override void OnDestroy()
    {
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= OnOrientationChanged;
        base.OnDestroy();
    }

    private void OnTabSelected(TabControl who, Button sender)
    {
        _state?.FiguresTabName = who.Selected;
        UpdateTabContentMode(who.Selected);
    }

    private void OnOrientationChanged()
    {
        Tab.BorderMax = Tab.BorderMax with { Y = Device.IsPortrait ? TabBorderMax.X : TabBorderMax.Y };
        NeedsReset = true;
    }
}
