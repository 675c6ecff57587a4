using System.Numerics;

namespace Ostrel;

// What the dispatcher tells a control, and what it asks. Places are in pixels from the screen's lower left corner.
public partial class Control
{
    /// <summary>The control follows what happens on its descendants: it gets their drags and the wheel.</summary>
    public virtual bool IsScrollable => false;

    /// <summary>Takes drags that go mainly up or down.</summary>
    public virtual bool HasVerticalRespond => false;

    /// <summary>Takes drags that go mainly to a side.</summary>
    public virtual bool HasHorizontalRespond => false;

    /// <summary>Whoever takes drags in both directions gets them whole; else each goes on in the direction in which it began.</summary>
    public virtual bool TakesWholeDrags => !IsScrollable;

    /// <summary>As the scrolled control it takes the whole gesture, taps included, from the descendant that was touched.</summary>
    public virtual bool ScrollMousePriority => false;

    /// <summary>From this way on, in pixels, a touch is no tap any more.</summary>
    public virtual float ClickLimit => MoveSensitivity * (Device.Dpi / 100);

    /// <summary>Comes at the end of <see cref="OnEnable"/>.</summary>
    public virtual void OnEnableImplOstrel() { }

    /// <summary>Comes at the end of <see cref="OnDisable"/>.</summary>
    public virtual void OnDisableImplOstrel() { }

    /// <summary>A gesture begins here, or is handed over to this control.</summary>
    public virtual void OnBegin(Vector2 pos) { }

    /// <summary>The gesture is over, or another control has taken it.</summary>
    public virtual void OnEnd() { }

    /// <summary>A tap; the place is where it began.</summary>
    public virtual void OnClick(Vector2 pos) { }

    /// <param name="deltaPos">The way since the last frame.</param>
    public virtual void OnMove(Vector2 pos, Vector2 deltaPos) { }

    /// <summary>The same with the second mouse button.</summary>
    public virtual void OnMoveRight(Vector2 pos, Vector2 deltaPos) { }

    /// <summary>Two fingers, a value for each.</summary>
    public virtual void OnMove2(Vector2[] pos, Vector2[] deltaPos) { }

    /// <summary>The finger has left, and this was its way in the last frame.</summary>
    /// <param name="deltaTime">Seconds of that frame.</param>
    public virtual void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) { }

    /// <summary>Two fingers have left.</summary>
    /// <param name="speed">Pixels a second, for each.</param>
    public virtual void OnSlide2(Vector2[] pos, Vector2[] speed) { }

    /// <summary>Whoever has no use for the wheel, as a slider in a list, leaves it to what scrolls around it.</summary>
    /// <param name="wheel">Notches; up is positive. Touchpads send fractions.</param>
    public virtual void OnWheel(float wheel)
    {
        var above = Parent;
        while (above is { IsScrollable: false } or { MouseControl: false })
            above = above.Parent;
        above?.OnWheel(wheel);
    }

    /// <summary>Can be reached and pressed by keyboard.</summary>
    public virtual bool IsFocusable => false;

    /// <summary>The pointer lights it up.</summary>
    public virtual bool LightsUp => IsFocusable;

    /// <summary>Of all that it holds, where Tab stops. For what leads through the rest by arrow keys.</summary>
    public virtual Control? KeyboardEntry => null;

    /// <summary>A key while the keyboard's ring lies on it. False leaves it to others.</summary>
    public virtual bool OnKey(Key key) => false;

    /// <summary>The pointer's light and the keyboard's ring lie on the picture then: its neighbours touch it.</summary>
    public virtual bool IsFilledByPicture => false;

    /// <summary>It is read by arrow keys that nobody else takes.</summary>
    public virtual bool ScrollsByKeys => false;

    /// <param name="points">Positive leads on.</param>
    public virtual void ScrollByKeys(float points) { }

    public virtual void OnGetFocus() { }
    public virtual void OnLoseFocus() { }

    /// <summary>Whether a place on the screen lies on the control.</summary>
    public virtual bool HitTest(Vector2 pos) => InRect(ShownPosition, ShownSize, pos);

    /// <summary>The left and lower edges belong to the rectangle, the others don't.</summary>
    /// <param name="position">The middle, from the middle of the screen.</param>
    public static bool InRect(Vector2 position, Vector2 size, Vector2 screenPos)
    {
        var x = screenPos.X - (Screen.Width / 2f);
        var y = screenPos.Y - (Screen.Height / 2f);
        return x >= position.X - (size.X / 2) && x < position.X + (size.X / 2) && y >= position.Y - (size.Y / 2) && y < position.Y + (size.Y / 2);
    }

    /// <summary>
    /// From a place on the screen to the frame of <see cref="PixelPosition"/>.
    /// They differ by more than the origin where a panel above is shown larger or smaller than it is laid out.
    /// </summary>
    public Vector2 FromScreen(Vector2 pos) => (pos - (new Vector2(Screen.Width, Screen.Height) / 2) - _shownOffset) / _shownScale;
}
