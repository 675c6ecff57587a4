namespace Ostrel;

/// <summary>What an input method is still composing. It isn't part of the text yet and is shown underlined.</summary>
/// <param name="Text">Empty when nothing is being composed.</param>
/// <param name="Start">Where the part that is being changed begins; also the cursor's place.</param>
/// <param name="Length">Length of that part.</param>
public readonly record struct Composition(string Text, int Start, int Length)
{
    public static Composition None { get; } = new("", 0, 0);
}
