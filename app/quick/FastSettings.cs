/*
 * Changes between the compact strip, the full view and nothing by handing one of them to
 * AnimationControl.SelectContent. OnCreate hides the full view and shows the strip at once;
 * ToFullButton opens the full view, and a pull downwards or ToCompactButton closes it through
 * Close, which logs the changed settings and then the way of closing. OnLayout selects the current
 * view again when the parent's size or the full view's height has changed, so that the surface
 * takes the new height.
 */
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The quick settings at the lower edge: a strip with the place, and above it, when it is opened, what people change most.</summary>
public class FastSettings : Control
{
    private const float WidestRow = 640;

    private Control? _parent;
    /// <summary>
    /// What OnLayout last selected a view for; a layout with the same values stops early.
    /// </summary>
    private (Vector2 Room, float Height) _shownFor;
    /// <summary>
    /// Set by the first step downwards, so that one pull closes and is logged once, however many
    /// steps follow.
    /// </summary>
    private bool _isPulled;

    public FastSettingsAnimation AnimationControl { get; set; } = null!;
    public FastSettingsController Controller { get; set; } = null!;
    public FullView FullView { get; set; } = null!;
    public Control CompactView { get; set; } = null!;
    public ButtonMove ToCompactButton { get; set; } = null!;
    public Button ToFullButton { get; set; } = null!;

    /// <summary>Across the whole width of a narrow window.</summary>
    public Control? SquareBackground { get; set; }
    public Control? RoundedBackground { get; set; }

    /// <summary>
    /// Still true while the full view fades out, as the fade turns it off only at alpha 0.
    /// </summary>
    public bool IsOpen => FullView.SceneObject.Active;

    public void Show(bool immediately, AnimationFinishEventHandler? completion) => AnimationControl.SelectContent(CompactView, immediately, completion);
    public void Hide(bool immediately, AnimationFinishEventHandler? completion) => AnimationControl.SelectContent(null, immediately, completion);

    public void Compact(bool immediately, AnimationFinishEventHandler? completion)
    {
        Controller.LogParams();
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
        // Half of what exceeds 640 goes to each side: a width of 1000 gives 180, and 640 or less
        // gives 0.
        var side = WholePixel(Math.Max(0, (Size(true).X - WidestRow) / 2));
        foreach (var view in (ReadOnlySpan<Control>)[FullView, CompactView])
            (view.BorderMin, view.BorderMax) = (view.BorderMin with { X = side }, view.BorderMax with { X = side });

        // While it is open a curve may come or go, and with it a row.
        var height = PixelSize.X != 0 && IsOpen ? FullView.GetHeight(Size(true).X) : 0;
        var room = _parent?.Size(true) ?? Vector2.Zero;

        // A change of views goes on to its end first.
        if (room == Vector2.Zero || (room, height) == _shownFor || AnimationControl.IsAnimating)
            return;
        // Stored only past the check for a running animation, so a change during one is still seen
        // by a later layout.
        _shownFor = (room, height);
        // The view stays the same, but an immediate selection applies the heights anew even then.
        AnimationControl.SelectContent(CompactView.SceneObject.Active ? CompactView : IsOpen ? FullView : null, true, null);
        SquareBackground?.SetActive(Device.IsPortrait);
        RoundedBackground?.SetActive(!Device.IsPortrait);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // A press on the button begins a new pull, as OnBegin does for the control itself.
        ToCompactButton.OnButtonDown = _ => _isPulled = false;
        ToCompactButton.Moved = (_, pos, deltaPos) => OnMove(pos, deltaPos);
        ToCompactButton.OnButtonClick = _ => Close(byMove: false);
        ToFullButton.OnButtonClick = _ =>
        {
            FullView.GetHeight(Size(true).X);
            AnimationControl.SelectContent(FullView, false, null);
        };
        (FullView.Alpha, FullView.SceneObject.Active) = (0, false);
        Show(true, null);
    }

    /// <summary>
    /// Until this is set the room counts as zero, and OnLayout selects nothing.
    /// </summary>
    protected override void OnStart() => _parent = Parent;

    private void Close(bool byMove)
    {
        Compact(false, null);
        ServiceInitializer.Instance<IAggregator>()?.LogCloseFastSettings(byMove);
    }
}
