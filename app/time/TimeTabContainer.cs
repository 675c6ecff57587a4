namespace Ostrel.NoctovaPro;

/// <summary>Holds the fields of the time machine's date. In the small view a button covers them, which opens the full one.</summary>
public class TimeTabContainer : Control
{
    private bool _init;
    private bool _isFullViewButtonsActive;

    /// <summary>A unit was chosen, or the small view was tapped.</summary>
    public event TimeTabControl.ModeSelectedDelegate? ModeSelected;

    public TimeTabControl TimeTab
    {
        get
        {
            Init();
            return field;
        }
        set;
    } = null!;

    public Button? FullViewButton { get; set; }

    /// <summary>Limits of the fields' width, in points. Between them they take what suits them.</summary>
    public float MinSize { get; set; } = 120;
    public float MaxSize { get; set; } = 640;

    /// <summary>Room at each side, in points.</summary>
    public float Border { get; set; }

    /// <summary>Width of the full view in points. Fields that kept to the present width would run about while it grows.</summary>
    public float FullWidth { get; set; }

    public void SetActiveFullViewButton(bool active)
    {
        _isFullViewButtonsActive = active;
        FullViewButton?.SetActive(active);
    }

    public override void Layout(Control? parent)
    {
        var room = (FullWidth > 0 ? FullWidth : parent?.Size(true).X ?? 0) - (2 * Border);
        var width = Math.Clamp(Math.Min(room, EvenSize(TimeTab.PreferredWidth)), MinSize, MaxSize);
        (TimeTab.DesignSize, TimeTab.SideRoom) = (TimeTab.DesignSize with { X = width }, Math.Max(0, (room - width) / 2));
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (FullViewButton != null)
            FullViewButton.DesignSize = FullViewButton.DesignSize with { X = Size(true).X };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Init();
    }

    protected override void OnDestroy()
    {
        if (_init && TimeTab.IsAlive())
            TimeTab.ModeSelected -= OnModeSelected;
        if (FullViewButton != null)
            FullViewButton.OnButtonClick -= OnButtonClicked;
        base.OnDestroy();
    }

    private void Init()
    {
        if (_init)
            return;
        _init = true;
        TimeTab.ModeSelected += OnModeSelected;
        if (FullViewButton == null)
            return;
        FullViewButton.OnButtonClick += OnButtonClicked;
        FullViewButton.SetActive(_isFullViewButtonsActive);
    }

    private void OnModeSelected(TimeTabControl who, TimePickMode mode, bool withClick) => ModeSelected?.Invoke(who, mode, withClick);
    private void OnButtonClicked(Button who) => ModeSelected?.Invoke(TimeTab, TimeTab.GetSelectedMode(), true);
}
