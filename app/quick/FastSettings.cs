using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The quick settings at the lower edge: a strip with the place, and above it, when it is opened, what people change most.</summary>
public class FastSettings : Control
{
    private const float WidestRow = 640;

    private Control? _parent;
    private (Vector2 Room, float Height) _shownFor;
    private bool _isPulled;

    public FastSettingsAnimation animationControl { get; set; } = null!;
    public FastSettingsController controller { get; set; } = null!;
    public FullView fullView { get; set; } = null!;
    public Control compactView { get; set; } = null!;
    public ButtonMove toCompactButton { get; set; } = null!;
    public Button toFullButton { get; set; } = null!;

    /// <summary>Across the whole width of a narrow window.</summary>
    public Control? squareBackground { get; set; }
    public Control? roundedBackground { get; set; }

    public bool IsOpen => fullView.SceneObject.Active;

    public void Show(bool immediately, AnimationFinishEventHandler? completion) => animationControl.SelectContent(compactView, immediately, completion);
    public void Hide(bool immediately, AnimationFinishEventHandler? completion) => animationControl.SelectContent(null, immediately, completion);

    public void Compact(bool immediately, AnimationFinishEventHandler? completion)
    {
        controller.LogParams();
        Show(immediately, completion);
    }

    public override void OnBegin(Vector2 pos) => _isPulled = false;

    /// <summary>Any pull downwards closes it.</summary>
    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        base.OnMove(pos, deltaPos);
        if (deltaPos.Y >= 0 || _isPulled)
            return;
        _isPulled = true;
        Close(byMove: true);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var side = WholePixel(Math.Max(0, (Size(true).X - WidestRow) / 2));
        foreach (var view in (ReadOnlySpan<Control>)[fullView, compactView])
            (view.BorderMin, view.BorderMax) = (view.BorderMin with { X = side }, view.BorderMax with { X = side });

        // While it is open a curve may come or go, and with it a row.
        var height = size.X != 0 && IsOpen ? fullView.GetHeight(Size(true).X) : 0;
        var room = _parent?.Size(true) ?? Vector2.Zero;

        // A change of views goes on to its end first.
        if (room == Vector2.Zero || (room, height) == _shownFor || animationControl.IsAnimating)
            return;
        _shownFor = (room, height);
        animationControl.SelectContent(compactView.SceneObject.Active ? compactView : IsOpen ? fullView : null, true, null);
        squareBackground?.SetActive(Device.IsPortrait);
        roundedBackground?.SetActive(!Device.IsPortrait);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        toCompactButton.OnButtonDown = _ => _isPulled = false;
        toCompactButton.Moved = (_, pos, deltaPos) => OnMove(pos, deltaPos);
        toCompactButton.OnButtonClick = _ => Close(byMove: false);
        toFullButton.OnButtonClick = _ =>
        {
            fullView.GetHeight(Size(true).X);
            animationControl.SelectContent(fullView, false, null);
        };
        (fullView.alpha, fullView.SceneObject.Active) = (0, false);
        Show(true, null);
    }

    protected override void OnStart() => _parent = parent;

    private void Close(bool byMove)
    {
        Compact(false, null);
        ServiceInitializer.Instance<IAggregator>()?.LogCloseFastSettings(byMove);
    }
}
