using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Lets a row be drawn aside, which brings in the button that makes it a favourite. Let go, it snaps open or shut.</summary>
/// <remarks>Without <see cref="FavoriteClick"/> it doesn't open. Lengths are in points.</remarks>
public class FavoriteCell : Control
{
    // A share of the way is left behind in each layout pass, of which there are as many a second; a slow screen takes more at once.
    private const float PassesPerSecond = 60;
    private const float Fault = 0.001f;

    private bool _isTouched;
    private bool _isTargeted;
    private float _targetPos;
    private float? _fade;
    private float? _wait;

    public enum TargetPos
    {
        Default = 0,
        Left = 1,
        Right = 2,
    }

    // From the template.
    public Button? Button { get; set; }
    public Control? Content { get; set; }

    /// <summary>Lies over the icon of a row that is no favourite.</summary>
    public Control? IconOn { get; set; }

    /// <summary>The row follows the pointer, and later its goal, by one part in so many.</summary>
    public float DefaultTension { get; set; } = 1.5f;

    /// <summary>How fast that grows beyond a limit.</summary>
    public float TensionCoef { get; set; } = 0.02f;

    /// <summary>How far it opens; 0 keeps that side shut.</summary>
    public float LeftLimit { get; set; } = 72;
    public float RightLimit { get; set; }

    /// <summary>A side that is kept shut can't even be drawn.</summary>
    public bool HardLimits { get; set; } = true;

    /// <summary>Fades of the star in a second.</summary>
    public float IconAnimSpeed { get; set; } = 5;

    /// <summary>Seconds in which the new star is seen before the row closes.</summary>
    public float DelayAnimDuration { get; set; } = 0.5f;

    /// <summary>The button can be seen.</summary>
    public bool Enable
    {
        get => Button?.SceneObject.Active == true;
        set => Button?.SceneObject.Active = value;
    }

    /// <summary>The state shown.</summary>
    public bool Favorite
    {
        get;
        set
        {
            field = value;
            UpdateIcon(value);
        }
    }

    /// <summary>Changes the store.</summary>
    public FavoriteClickHandler? FavoriteClick { get; set; }

    /// <summary>Asks the store.</summary>
    public Func<bool>? IsFavorite { get; set; }
    public bool IsOpened => Math.Abs(Offset) > Fault;
    public override bool HasHorizontalRespond => FavoriteClick != null;

    private bool IsShifted => Math.Abs(Offset + _targetPos) > Fault;

    /// <summary>To the right.</summary>
    private float Offset
    {
        get => Content?.BorderMin.X ?? 0;
        set
        {
            if (Content is not { } row)
                return;
            row.BorderMin = row.BorderMin with { X = value };
            row.BorderMax = row.BorderMax with { X = -value };
        }
    }

    private float Tension =>
        DefaultTension + (TensionCoef * MathEx.Square(Offset < -LeftLimit ? -Offset - LeftLimit : Offset > RightLimit ? Offset - RightLimit : 0));

    public void MoveToTarget(TargetPos target)
    {
        _targetPos = target switch { TargetPos.Left => LeftLimit, TargetPos.Right => -RightLimit, _ => 0 };
        _isTargeted = IsShifted;
    }

    /// <summary>Only the star's look.</summary>
    public void UpdateIcon(bool favorite) => IconOn?.Alpha = favorite ? 1 : 0;

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (FavoriteClick == null)
            return;
        Enable = true;
        if (!_isTouched && IsFavorite is { } ask)
            Favorite = ask();
        (_isTouched, _isTargeted) = (true, false);
        Offset += deltaPos.X / PixelScale / Tension;
        if (HardLimits && ((LeftLimit == 0 && Offset < 0) || (RightLimit == 0 && Offset > 0)))
            Offset = 0;
    }

    public override void OnEnd()
    {
        _isTouched = false;
        if (!IsOpened)
            Enable = false;
    }

    /// <summary>Whoever touches something else has done with it.</summary>
    public override void OnLoseFocus()
    {
        if (MouseManager.CurrentControl != Button)
            MoveToTarget(TargetPos.Default);
    }

    public override void OnLayout()
    {
        // A trembling hand moves the row a little before its tap, which goes to somebody else with its end.
        if (_isTouched && MouseManager.CurrentControl == null)
            OnEnd();
        if (IsOpened && !_isTouched && MouseManager.FocusControl is { } focused && focused != this
            && focused != Button && !_isTargeted && _fade == null && _wait == null)
            MoveToTarget(TargetPos.Default);
        Fade();
        Wait();
        Move();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Favorite = false;
        Enable = false;
        Button?.OnButtonClick = _ => Toggle();
    }

    // The store comes first: whoever leaves at once has still chosen.
    private void Toggle()
    {
        FavoriteClick?.Invoke();
        Favorite = IsFavorite?.Invoke() ?? !Favorite;
        (_fade, _wait) = (0, null);
        UpdateIcon(!Favorite);
    }

    private void Fade()
    {
        if (_fade is not { } done)
            return;
        done += Clock.Delta * IconAnimSpeed;
        _fade = done < 1 ? done : null;
        IconOn?.Alpha = Favorite ? Math.Min(done, 1) : 1 - Math.Min(done, 1);
        if (done >= 1)
            _wait = 0;
    }

    private void Wait()
    {
        if (_wait is not { } waited)
            return;
        _wait = waited + Clock.Delta;
        if (_wait <= DelayAnimDuration)
            return;
        _wait = null;
        MoveToTarget(TargetPos.Default);
    }

    private void Move()
    {
        if (_isTouched || _fade != null || _wait != null)
            return;
        if (!_isTargeted)
            _targetPos = Offset < -0.5f * LeftLimit ? LeftLimit : Offset > 0.5f * RightLimit ? -RightLimit : 0;
        if (!IsShifted)
            return;
        var share = 1 - MathF.Pow(1 - Math.Min(1 / Tension, 1), Math.Max(Clock.Delta * PassesPerSecond, 1));
        Offset -= (Offset + _targetPos) * share;
        if (IsShifted)
            return;
        (Offset, _isTargeted) = (-_targetPos, false);
        Enable = IsOpened;
    }
}
