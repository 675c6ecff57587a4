using System.Globalization;
using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>One day of the calendar: its number, its marks as today and as the chosen day, and what its mode adds.</summary>
/// <remarks>Cells are used again for other days. What the mode adds fades in when all of it is there.</remarks>
public abstract class CalendarCell : Control
{
    /// <summary>The depth of the marks of today and the chosen day.</summary>
    public const float BehindAll = 2;

    private const float LargestIcon = 22, IconShare = 0.37f, IconMargin = 4, IconGap = 2;

    // Over the number icons may be smaller and nearer to the edge: where they would be smaller than this, they rather stand beside it.
    private const float LeastIconOver = 14, LeastMargin = 2, DigitHeight = 13;

    // Of two digits.
    private static readonly Vector2 _numberSize = new(20, 18);

    private Control? _select;
    private Control? _today;
    private (float Top, Vector2 Size)? _markPlace;
    private Vector2 _placedFor;
    private bool _isReady;
    private bool _anim;
    private bool _endAnim;
    private float _animProgress;

    /// <summary>A touched day.</summary>
    public Action<CalendarCell>? CalendarCellClick { get; set; }

    /// <summary>An arrow key leads on from here, by so many days.</summary>
    public Action<CalendarCell, int>? LeftByKey { get; set; }

    /// <summary>The next cells may light up.</summary>
    public Action? EndAnimation { get; set; }

    // From the template.
    public Template? SelectTemplate { get; set; }
    public Template? TodayTemplate { get; set; }
    public SpriteText Date { get; set; } = null!;
    public Button? Button { get; set; }

    /// <summary>Holds what fades in.</summary>
    public Control AnimControl { get; set; } = null!;

    /// <summary>Fades in a second.</summary>
    public float AnimSpeed { get; set; } = 8;

    /// <summary>The day's midnight.</summary>
    public SkyParams SkyParams { get; private set; }

    /// <summary>An empty place waits for nothing.</summary>
    public bool IsReady => !SceneObject.Active || _isReady;

    public void Init(SkyParams skyParams)
    {
        SkyParams = skyParams;
        Date.Text = skyParams.Date().Day.ToString(CultureInfo.CurrentCulture);
        Select(false);
        ResetCell();
    }

    /// <summary>Answers may come late: for another day, or when the calendar is closed.</summary>
    public bool IsActual(SkyParams skyParams) => this.IsAlive() && skyParams == SkyParams;

    public void Select(bool select)
    {
        Mark(ref _select, SelectTemplate, select);
        var color = select ? "CalendarTextSelected" : "CalendarTextNormal";
        if (Date.ColorTag == color)
            return;
        (Date.ColorTag, Date.Font) = (color, select ? InterfaceFonts.Bold : InterfaceFonts.Regular);
        Date.ColorizeByTag(Styles.Instance.ColorByKey);
    }

    public void Today(bool today) => Mark(ref _today, TodayTemplate, today);

    /// <summary>In a corner: above left, above right, below left, below right.</summary>
    /// <param name="icon">Stands in the middle.</param>
    /// <param name="index">Of the corner.</param>
    /// <param name="countByNumber">
    /// So many stand round the number, as close to it as it leaves room: in the corners of the cell they would seem to belong to the next day.
    /// </param>
    public void SetIcon(Control icon, int index, int countByNumber = 0)
    {
        var side = EvenSize(Math.Min(LargestIcon, DesignSize.Y * IconShare) - 1);
        var away = DesignSize - new Vector2(side + (2 * IconMargin));
        var isRow = false;
        if (countByNumber > 0)
        {
            var over = EvenSize(Math.Min(side, ((DesignSize.Y - DigitHeight) / 2) - (2 * LeastMargin)) - 1);
            var across = _numberSize.X;
            if (over >= LeastIconOver || away.X < side + across)
            {
                (side, away) = (over, DesignSize - new Vector2(over + (2 * LeastMargin)));
                across = countByNumber == 1 ? -side : IconGap;

                // Below the number the third would seem to belong to the next week.
                isRow = countByNumber == 3 && 3 * side <= DesignSize.X;
            }

            away = Vector2.Min(away, new(side + across, side + _numberSize.Y + IconGap));
        }

        icon.DesignSize = new(side);
        icon.BorderMin = isRow ? new((index - 1) * Math.Min(2 * (side + IconGap), DesignSize.X - side), away.Y)
            : new(index % 2 == 0 ? -away.X : away.X, index < 2 ? away.Y : -away.Y);
    }

    /// <summary>Takes away what the last day has left.</summary>
    public virtual void ResetCell()
    {
        StopAnimation();
        _isReady = false;
    }

    /// <param name="leadsOn">The next cells wait for it.</param>
    public void StartAnimation(bool leadsOn) => (_anim, _endAnim, _animProgress) = (true, leadsOn, 0);

    public void StopAnimation()
    {
        (_anim, _endAnim, _animProgress) = (false, false, 0);
        AnimControl.Alpha = 0;
    }

    /// <summary>Without fading in.</summary>
    public void ShowAtOnce()
    {
        StopAnimation();
        AnimControl.Alpha = 1;
    }

    /// <summary>To the sides from day to day, up and down from week to week.</summary>
    public override bool OnKey(Key key)
    {
        var days = key switch { Key.Left => -1, Key.Right => 1, Key.Up => -CalendarGrid.Columns, Key.Down => CalendarGrid.Columns, _ => 0 };
        if (days == 0 || LeftByKey == null)
            return false;
        LeftByKey(this, days);
        return true;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (_placedFor == DesignSize || !_isReady)
            return;
        _placedFor = DesignSize;
        Place();
    }

    /// <summary>The day's content has come.</summary>
    protected void SetReady() => (_isReady, _placedFor) = (true, default);

    /// <summary>For the cell's size: once for each content.</summary>
    protected virtual void Place() { }

    /// <summary>Marks today and the chosen day only here: where something passes through the days, a frame round all of the cell would cross it.</summary>
    /// <param name="top">Points below the upper edge.</param>
    /// <param name="size">In points.</param>
    protected void PlaceMarks(float top, Vector2 size)
    {
        _markPlace = (top, size);
        PlaceMark(_select);
        PlaceMark(_today);
    }

    /// <summary>Points below the upper edge; it stands in the middle where nobody says so.</summary>
    protected void PlaceNumber(float top, float height)
    {
        Date.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.MAX_SIDE];
        (Date.DesignSize, Date.BorderMax) = (new(0, height), new(0, top));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Button?.OnButtonClick = _ => CalendarCellClick?.Invoke(this);
    }

    protected override void OnUpdate()
    {
        if (!_anim)
            return;
        _animProgress += AnimSpeed * Clock.Delta;
        AnimControl.Alpha = Math.Min(_animProgress, 1);
        _anim = _animProgress < 1;
    }

    // At the end of the frame, unless it was stopped since.
    protected override void OnLateUpdate()
    {
        if (!_endAnim || _animProgress == 0)
            return;
        _endAnim = false;
        EndAnimation?.Invoke();
    }

    private void Mark(ref Control? mark, Template? template, bool isShown)
    {
        if (isShown && mark == null)
        {
            mark = template?.Create(SceneObject).Get<Control>();
            mark?.SceneObject.LocalPosition = new(0, 0, BehindAll);
            PlaceMark(mark);
            UIUtils.ColorizeRecursively(mark?.SceneObject, Styles.Instance.ColorByKey);
        }

        mark?.SetActive(isShown);
    }

    private void PlaceMark(Control? mark)
    {
        if (mark != null && _markPlace is { } place)
            (mark.Anchor, mark.DesignSize, mark.BorderMax) = ([AnchorRule.CENTER, AnchorRule.MAX_SIDE], place.Size, new(0, place.Top));
    }
}
