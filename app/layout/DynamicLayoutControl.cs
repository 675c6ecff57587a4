using Ostrel.NoctovaPro.Settings;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Stacks a panel's parts in one column, or in two when the window is wider than high.</summary>
/// <remarks>The lists are set before it comes alive. One control may stand in several of them.</remarks>
public sealed partial class DynamicLayoutControl : Control
{
    private const float Percent = 100;

    private readonly List<Control> _horizontalControls = [];
    private readonly List<Layer> _listLayers = [];
    private Control _content = null!;
    private Control _verticalContainer = null!;
    private Control _leftHorizontalContainer = null!;
    private Control _rightHorizontalContainer = null!;
    private DynamicLayoutList? _listControl;
    private EnumState<FLBPlace>? _place;
    private bool _needLayout;

    /// <summary>That of the parent when none is given.</summary>
    public SafeZoneControl? SafeZone { get; set; }

    /// <summary>Controls are placed by <see cref="CustomBorders"/> instead of one below the other.</summary>
    public bool UseCustomBorders { get; set; }

    public List<Control> VerticalControls { get; set; } = [];

    /// <summary>Hidden in one column, shown in two.</summary>
    public List<Control> VerticalForceDisabledControls { get; set; } = [];

    /// <summary>The contents' share of a wide window.</summary>
    public float HorizontalRatio { get; set; } = 0.5f;

    /// <summary>Where headers and lists stand; follows the user's setting.</summary>
    public FLBPlace NavigationPlace { get; set; }
    public List<Control> NavigationHorizontalControls { get; set; } = [];
    public List<Control> ContentHorizontalControls { get; set; } = [];

    /// <summary>What scrolls in its column; needs a <see cref="DynamicLayoutList"/> among the navigation controls.</summary>
    public List<Control> NavigationHorizontalListControls { get; set; } = [];

    /// <summary>Hidden in two columns, shown in one.</summary>
    public List<Control> HorizontalForceDisabledControls { get; set; } = [];

    /// <summary>Run for each control that is put into a column.</summary>
    public List<Action<Control>> CustomActivation { get; set; } = [];
    public List<Action<Control>> CustomBorders { get; set; } = [];

    private static bool IsPortrait => Device.IsPortrait;
    private bool IsNavigationLeft => NavigationPlace == FLBPlace.Left;

    public void SwapHorizontalParts(FLBPlace place) => (NavigationPlace, _needLayout) = (place, true);

    /// <summary>Without a width yet it waits.</summary>
    public override void Layout(Control? parent)
    {
        if (_needLayout && _content.Size(true).X > 0)
        {
            _needLayout = false;
            Arrange();
            base.Layout(parent);
        }

        base.Layout(parent);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (PixelSize.X <= 0 || PixelSize.Y <= 0)
            return;
        ShareWidth();
        if (IsPortrait)
        {
            Stack(VerticalControls);
            return;
        }

        Stack(ContentHorizontalControls);
        Stack(NavigationHorizontalControls);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Orientation.Instance is { } orientation)
            orientation.OrientationChanged += RequestLayout;
        _place = ServiceInitializer.Instance<IUISettings>()?.FLBPlace;
        if (_place != null)
        {
            NavigationPlace = _place.Value;
            _place.ValueChanged += OnPlaceChanged;
        }

        SafeZone ??= SceneObject.Parent?.Get<SafeZoneControl>();
        foreach (var control in NavigationHorizontalControls.Concat(ContentHorizontalControls))
            if (!_horizontalControls.Contains(control))
                _horizontalControls.Add(control);
        foreach (var control in NavigationHorizontalControls)
            _listControl = control.SceneObject.Get<DynamicLayoutList>() ?? _listControl;
        if (_listControl != null)
        {
            _listControl.MaxInset = InterfaceScript.ListInset;
            foreach (var control in NavigationHorizontalListControls)
                _listLayers.Add(control.SceneObject.Layer);
        }

        _content = new SceneObject("Content", SceneObject)
            .Add<Control>(its => (its.Anchor, its.DesignSize, its.InitialSize) = ([BOTH_SIDE, BOTH_SIDE], new(Percent, 0), new(Percent, 0)));
        _verticalContainer = _content.SceneObject.AddFilling<Control>("VerticalContainer");
        _leftHorizontalContainer = AddColumn("LeftHorizontalContainer");
        _rightHorizontalContainer = AddColumn("RightHorizontalContainer");
        HideOther();
        SetActive(IsPortrait ? VerticalForceDisabledControls : HorizontalForceDisabledControls, false);
        _needLayout = true;
    }

    protected override void OnDestroy()
    {
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= RequestLayout;
        if (_place != null)
            _place.ValueChanged -= OnPlaceChanged;
        base.OnDestroy();
    }

    private static void SetActive(List<Control> controls, bool active)
    {
        foreach (var control in controls)
            control.SceneObject.Active = active;
    }

    private Control AddColumn(string name) =>
        new SceneObject(name, _content.SceneObject).Add<Control>(its => (its.Anchor, its.DesignSize) = ([RATIO, BOTH_SIDE], new(Percent / 2, 0)));

    private void RequestLayout() => _needLayout = true;

    private void OnPlaceChanged() => SwapHorizontalParts(_place!.Value);
}
