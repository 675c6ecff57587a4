using System.Numerics;

namespace Ostrel;

/// <summary>What happened since the last frame, in order. Places are pixels from the lower left.</summary>
public sealed class InputFrame
{
    internal enum Kind { Move, Press, Release, Scroll, KeyDown, KeyRepeat, KeyUp, Type, Compose, Touch, Lift, Cancel, ReleaseAll }

    internal readonly record struct Entry(Kind Kind, int Code = 0, Vector2 At = default, float Amount = 0, float Radius = 0, string Text = "", int Length = 0);

    internal List<Entry> Entries { get; } = [];

    /// <summary>The mouse is there now.</summary>
    public void Move(Vector2 at) => Entries.Add(new(Kind.Move, At: at));

    /// <param name="button">0 left, 1 right, 2 middle.</param>
    public void Press(int button) => Entries.Add(new(Kind.Press, button));

    public void Release(int button) => Entries.Add(new(Kind.Release, button));

    /// <summary>Notches of the wheel, away from the user positive.</summary>
    public void Scroll(float notches) => Entries.Add(new(Kind.Scroll, Amount: notches));

    public void Press(Key key) => Entries.Add(new(Kind.KeyDown, (int)key));

    /// <summary>The key is still held and types again.</summary>
    public void Repeat(Key key) => Entries.Add(new(Kind.KeyRepeat, (int)key));

    public void Release(Key key) => Entries.Add(new(Kind.KeyUp, (int)key));

    public void Type(string text) => Entries.Add(new(Kind.Type, Text: text));

    public void Compose(Composition composition) =>
        Entries.Add(new(Kind.Compose, composition.Start, Text: composition.Text, Length: composition.Length));

    /// <summary>A finger comes down or moves.</summary>
    public void Touch(int finger, Vector2 at, float pressure = 1, float radius = 0) => Entries.Add(new(Kind.Touch, finger, at, pressure, radius));

    public void Lift(int finger) => Entries.Add(new(Kind.Lift, finger));

    /// <summary>The system took the finger for something else.</summary>
    public void Cancel(int finger) => Entries.Add(new(Kind.Cancel, finger));

    /// <summary>Another window has the keyboard now: nothing is held any more.</summary>
    public void ReleaseAll() => Entries.Add(new(Kind.ReleaseAll));
}
