using System.Numerics;

namespace Ostrel;

/// <summary>Leads by keyboard from control to control, in reading order, and lights up what lies under the pointer.</summary>
/// <remarks>The root of the interface owns it: one light and one ring serve all screens.</remarks>
internal sealed partial class KeyboardFocus
{
    private const float RingMargin = 4;

    // What keeps so far off both sides of the window, as a share of its width, is a dialog.
    private const float DialogMargin = 0.2f;

    // What lies under a pointer that rests may change too.
    private const int FramesBetweenLooks = 10;

    // For rows that a press has made anew.
    private const int FramesForRows = 3;

    private const int LongestWay = 32;

    // Of two that are about as near, an arrow means the one straight ahead.
    private const float AsideShare = 0.1f;

    // Of those that stand aside, it means one in the next row rather than a nearer one behind that.
    private const float RowWeight = 3;

    private static readonly Key[] _otherKeys = [Key.Left, Key.Right, Key.Up, Key.Down, Key.Home, Key.End, Key.PageUp, Key.PageDown];

    private readonly List<Control> _all = [];

    // What was pressed on the way here. Whoever comes back from a screen goes on where he left.
    private readonly List<KeyboardStop> _way = [];
    private readonly SceneObject _home;
    private ControlLight? _light;
    private ControlLight? _ring;
    private ControlLight? _fieldRing;

    // Where the keyboard or the pointer was last.
    private Control? _last;

    // What either of them has pressed last.
    private Control? _pressed;
    private Vector2 _pointer;
    private bool _isPressing, _hasHalves;
    private int _pressedIn = -FramesForRows;

    public KeyboardFocus(SceneObject root)
    {
        _home = new SceneObject("Lights", root);
        _pointer = Input.Pointer;
        MouseManager.MouseBegin += OnMouseBegin;
    }

    /// <summary>Where the keyboard is; none until a key was used.</summary>
    public Control? Current => _ring?.Target;

    /// <summary>Asked once, by the first arrow key, unless something else was used before.</summary>
    public (Control Screen, Func<Control?> First)? Start { get; set; }

    // Where an arrow sets out: not from behind a dialog.
    private Control? Here => MouseManager.FocusControl is IEditText ? MouseManager.FocusControl
        : Current is { } current && (current.IsInFront() || IsOutOfUse(current) || ListOf(current)?.IsInFront() == true) ? current : null;

    public void Dispose() => MouseManager.MouseBegin -= OnMouseBegin;

    public void Go(Control next)
    {
        _last = next;
        Ring(next);

        // Whoever comes to a field wants to type, mostly something else.
        MouseManager.SetFocus(next is IEditText ? next : null);
        (next as IEditText)?.SelectAll();
        BringIntoView(next);
    }

    /// <summary>On a screen that is back: to what led away from it, if that was a key.</summary>
    /// <param name="screen">None for any.</param>
    public void GoBack(Control? screen)
    {
        MouseManager.CollectFocusable(_all);
        if (LeftBefore(screen) is not { } control)
            return;
        _last = control;
        Ring(control);
    }

    /// <summary>A screen ends. Whoever holds one of its controls holds them all.</summary>
    public void Forget(Control screen)
    {
        _all.Clear();
        _way.RemoveAll(stop => stop.IsOn(screen));
        if (IsOn(_last, screen))
            _last = null;
        if (IsOn(_pressed, screen))
            _pressed = null;
        if (IsOn(Start?.Screen, screen))
            Start = null;
        foreach (var light in (ReadOnlySpan<ControlLight?>)[_light, _ring, _fieldRing])
            if (IsOn(light?.Target, screen))
                light!.Target = null;
    }

    /// <summary>Also what has left the screen with its row.</summary>
    internal static bool IsOn(Control? control, Control screen)
    {
        while (control != null && control != screen)
            control = control.Parent;
        return control != null;
    }

    /// <summary>Before the layout.</summary>
    public void Update()
    {
        LookUnderPointer();
        if (Clock.Frame % FramesBetweenLooks == 0)
        {
            LeaveFolded();
            ReturnToPressed();
        }

        if (Current == null && Clock.Frame - _pressedIn < FramesForRows)
            FollowPressed();
        if (Input.Composition.Text.Length > 0)
            return;
        if (Input.Typed(Key.Tab))
            Step(Input.Held(Key.LeftShift) || Input.Held(Key.RightShift) ? -1 : 1);
        if (MouseManager.FocusControl is IEditText)
        {
            // It may have got the keys without anybody's Tab.
            _last = MouseManager.FocusControl;
            if (Current != _last)
                _ring?.Target = null;

            // A line of text has no use for these.
            if (Input.Typed(Key.Down) || Input.Typed(Key.Up))
                MoveUpOrDown(Input.Typed(Key.Down) ? 1 : -1);
            else if (Input.Down(Key.Return))
                Remember(_last);
            return;
        }

        if (Input.Down(Key.Return) || Input.Down(Key.Space))
        {
            // A list that glides would take the press for itself.
            if (Current is Button { IsRunning: true } current)
                ListOf(current)?.EndGlide();
            if (Current is Button { IsRunning: true } rested && MouseManager.CanTakeKeys(rested))
                Press(rested);
            return;
        }

        foreach (var key in _otherKeys)
            if (Input.Typed(key))
                Tell(key);
    }

    /// <summary>After the layout.</summary>
    public void Follow()
    {
        _light?.Follow();
        _ring?.Follow();
        RingField();
    }

    /// <summary>A field that takes what is typed shows it in any case, also when a click has led there.</summary>
    private void RingField()
    {
        var field = MouseManager.FocusControl is IEditText && MouseManager.FocusControl != Current ? MouseManager.FocusControl : null;
        if (field == null && _fieldRing == null)
            return;
        _fieldRing ??= MakeRing("FieldRing", 0);
        _fieldRing.Target = field;
        _fieldRing.Follow();
    }

    /// <summary>Half by half where both are used, else from top to bottom, and in a row from left to right.</summary>
    private int Compare(Control a, Control b)
    {
        var (at, bt) = (a.ScreenMiddle, b.ScreenMiddle);
        if (AreApart(a, b))
            return at.X < bt.X ? -1 : 1;
        var sameRow = Math.Abs(at.Y - bt.Y) < Math.Min(a.PixelSize.Y, b.PixelSize.Y) / 2;
        return sameRow ? at.X.CompareTo(bt.X) : bt.Y.CompareTo(at.Y);
    }

    private bool AreApart(Control a, Control b) => _hasHalves && a.ScreenMiddle.X < Screen.Width / 2f != b.ScreenMiddle.X < Screen.Width / 2f;

    /// <summary>Not in a narrow window, and not in a dialog.</summary>
    private bool HasHalves()
    {
        var (left, right) = (float.MaxValue, float.MinValue);
        foreach (var control in _all)
            (left, right) = (Math.Min(left, control.ScreenMiddle.X - (control.PixelSize.X / 2)), Math.Max(right, control.ScreenMiddle.X + (control.PixelSize.X / 2)));
        return Screen.Width > Screen.Height && Math.Min(left, Screen.Width - right) < Screen.Width * DialogMargin;
    }

    private void OnMouseBegin(Vector2 pos, Control? control)
    {
        if (_isPressing)
            return;
        _last = _pressed = control;
        _ring?.Target = null;
        _way.Clear();
        Start = null;
    }

    private void Step(int way)
    {
        MouseManager.CollectFocusable(_all);
        if (_all.Count == 0)
            return;
        _hasHalves = HasHalves();
        _all.Sort(Compare);

        var at = Here ?? _last;
        var index = at == null ? -1 : _all.IndexOf(at);
        if (index >= 0)
        {
            var around = OneStop(at!);
            do
                index = (index + way + _all.Count) % _all.Count;
            while (around != null && _all[index] != at && OneStop(_all[index]) == around);
            Go(OneStop(_all[index])?.KeyboardEntry is { } stop && _all.Contains(stop) ? stop : _all[index]);
            return;
        }

        if (HasFaded(at) || IsOutOfUse(at))
        {
            var next = _all.FindIndex(control => Compare(control, at!) > 0);
            Go(_all[((next < 0 ? _all.Count : next) + (way < 0 ? _all.Count - 1 : 0)) % _all.Count]);
            return;
        }

        if (way < 0)
            _all.Reverse();
        Go((_last is Button && _last == _pressed ? OpenedBy(_last) : null) ?? LeftBefore(null) ?? _all[0]);
    }

    /// <summary>What leads by arrows through all that it holds, this control too.</summary>
    private static Control? OneStop(Control control)
    {
        var above = control.Parent;
        while (above is { KeyboardEntry: null })
            above = above.Parent;
        return above;
    }

    private void MoveAside(int way)
    {
        if (Here is not { } at)
            return;

        // The next tile may still be on its way into view.
        StripOf(at)?.EndGlide();
        if (Neighbour(at, ListControl.Horizontal, way) is { } next)
            Go(next);
    }

    /// <summary>The nearest that lies that way and overlaps the present one, seen from there. Up and down it may also stand aside, in the same half.</summary>
    /// <param name="axis">Of the list's dimensions.</param>
    /// <param name="way">1 to the right or up, -1 to the left or down.</param>
    private Control? Neighbour(Control from, int axis, int way)
    {
        MouseManager.CollectFocusable(_all);
        _hasHalves = HasHalves();
        var (nearest, least) = ((Control?)null, float.MaxValue);
        foreach (var control in _all)
        {
            var (between, room) = (control.ScreenMiddle - from.ScreenMiddle, (control.PixelSize + from.PixelSize) / 2);
            var (ahead, aside) = (between[axis] * way, Math.Abs(between[1 - axis]));
            var distance = ahead - room[axis] + (aside * AsideShare);
            if (aside >= room[1 - axis])
                distance = axis == ListControl.Vertical && ahead > room[axis] - 1 && !AreApart(control, from)
                    ? (distance * RowWeight) + aside + Screen.Height : float.MaxValue;
            if (ahead > 1 && distance < least)
                (nearest, least) = (control, distance);
        }
        return nearest;
    }

    /// <summary>Some buttons go by themselves when a field loses the keys, and have been pressed by nobody.</summary>
    private bool HasFaded(Control? control) => control is { IsRunning: true, FinalAlpha: < MouseManager.LeastAlpha } && control != _pressed;

    /// <summary>Its own press has left it without use, as the chosen tab or the way back to the present: still seen, it is where one goes on.</summary>
    private static bool IsOutOfUse(Control? control)
    {
        if (control is not Button { IsRunning: true, FinalAlpha: >= MouseManager.LeastAlpha })
            return false;
        var middle = control.ScreenMiddle;
        return middle.X >= 0 && middle.X <= Screen.Width && middle.Y >= 0 && middle.Y <= Screen.Height
            && (MouseManager.ControlAt(middle) is not { } found || found.Parent == control.Parent
                || MouseManager.IsWithin(control.SceneObject, found.SceneObject));
    }

    /// <summary>What stands now where a control has made room for more.</summary>
    private Control? OpenedBy(Control pressed)
    {
        for (var home = pressed.Parent; home?.Parent != null; home = home.Parent)
            foreach (var control in _all)
                for (var at = control.Parent; at != null; at = at.Parent)
                    if (at == home)
                        return control;
        return null;
    }

    /// <param name="screen">None for any.</param>
    private Control? LeftBefore(Control? screen)
    {
        for (var i = _way.Count - 1; i >= 0; i--)
        {
            if (_way[i].Among(_all) is not { } control || (screen != null && !MouseManager.IsWithin(control.SceneObject, screen.SceneObject)))
                continue;
            _way.RemoveRange(i + 1, _way.Count - i - 1);
            return control;
        }

        return null;
    }

    /// <summary>The chosen row of a menu gets its mark as another one.</summary>
    private void FollowPressed()
    {
        MouseManager.CollectFocusable(_all);
        if (_way.Count == 0 || !_way[^1].Is(_last) || (_way[^1].Among(_all) ?? TwinOf(_last!)) is not { } again)
            return;
        _way[^1] = new(again);
        _last = _pressed = again;
        Ring(again);
    }

    /// <summary>What stands in its place now, as the full star does in that of the empty one.</summary>
    private Control? TwinOf(Control pressed)
    {
        foreach (var control in _all)
            if (control.Parent == pressed.Parent && control.PixelSize == pressed.PixelSize && Vector2.Distance(control.ScreenMiddle, pressed.ScreenMiddle) < 1)
                return control;
        return null;
    }

    /// <summary>What has folded lies under the button that unfolds it again: the ring goes there.</summary>
    private void LeaveFolded()
    {
        if (Current is not { IsRunning: true } current || MouseManager.CanTakeKeys(current)
            || MouseManager.ControlAt(current.ScreenMiddle) is not { IsFocusable: true, Parent: { } home } button
            || !MouseManager.IsWithin(current.SceneObject, home.SceneObject))
            return;
        _last = button;
        Ring(button);
    }

    /// <summary>It has made room for what it has opened, and that is closed again.</summary>
    private void ReturnToPressed()
    {
        if (Current == null && _last is Button pressed && _way.Count > 0 && _way[^1].Is(pressed) && MouseManager.CanTakeKeys(pressed))
            Ring(pressed);
    }

    private void Remember(Control pressed)
    {
        if (_way.Count == LongestWay)
            _way.RemoveAt(0);
        _way.Add(new(pressed));
        _pressed = pressed;
    }

    private void Ring(Control control)
    {
        Start = null;
        _ring ??= MakeRing("FocusRing", RingMargin);

        // Fields and rows have no room around them.
        _ring.Margin = control is IEditText || control.IsFilledByPicture || StripOf(control) != null || IsBareRow(control)
            || (ListOf(control) is { } list && IsWide(control, list)) ? 0 : RingMargin;
        _ring.IsOnTop = control.IsFilledByPicture;
        _ring.Target = control;
    }

    /// <summary>What a control has no use for, or can't take any more, may serve what holds it. A click is enough to give it the keys.</summary>
    private void Tell(Key key)
    {
        if (Start?.First() is { } start && MouseManager.CanTakeKeys(start))
        {
            Go(start);
            return;
        }

        var control = _last;
        while (control != null && !(control.IsInFront() && control.OnKey(key)))
            control = control.Parent;
        if (control == null && key is Key.Up or Key.Down)
            MoveUpOrDown(key == Key.Down ? 1 : -1);
        else if (control == null && key is Key.Left or Key.Right)
            MoveAside(key == Key.Right ? 1 : -1);
        else if (control == null && key is Key.Home or Key.End)
            MoveToEnd(key == Key.Home ? 1 : -1);
        else if (control == null && key is Key.PageUp or Key.PageDown)
            MoveByPage(key == Key.PageDown ? 1 : -1);
        else if (control != null && Current == null && _last!.IsFocusable && _last.IsInFront())
            Ring(_last);
    }

    private void Press(Control control)
    {
        var place = control.ScreenMiddle;
        Remember(control);
        _pressedIn = Clock.Frame;
        _isPressing = true;
        MouseManager.OnBegin(place);
        MouseManager.OnClick(place, 0);
        MouseManager.OnEnd();
        _isPressing = false;
    }

    private void LookUnderPointer()
    {
        var pointer = Input.Pointer;
        if (Input.PointerIsTouch || Input.Button(0) || Input.Button(1))
        {
            _light?.Target = null;
            _pointer = pointer;
            return;
        }

        if (pointer == _pointer && (_light?.Target == null || Clock.Frame % FramesBetweenLooks != 0))
            return;
        _pointer = pointer;
        var found = MouseManager.ControlAt(pointer);
        while (found is { LightsUp: false })
            found = found.Parent;
        if (found == null && _light == null)
            return;
        _light ??= Make("PointerLight", "CardColor", "round", [4, 8, 12, 16, 20, 28], 0);
        (_light.Target, _light.IsOnTop) = (found, found?.IsFilledByPicture == true);
    }

    private ControlLight MakeRing(string name, float margin) => Make(name, "SecondaryTextColor", "ring", [10, 14, 18, 22, 32], margin);

    private ControlLight Make(string name, string colorTag, string shape, int[] radii, float margin)
    {
        var light = new SceneObject(name, _home)
            .Add<ControlLight>(it =>
            {
                it.Shape = shape;
                it.Radii = radii;
                it.Margin = margin;
                it.ColorTag = colorTag;
                it.RoundPixel = true;
            });
        light.ColorizeByTag(Styles.Instance.ColorByKey);
        return light;
    }
}
