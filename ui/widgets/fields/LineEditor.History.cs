namespace Ostrel;

// Steps back and forth. Letters typed one after the other are a step, up to the end of the word.
public sealed partial class LineEditor
{
    private readonly Stack<State> _past = new();
    private readonly Stack<State> _future = new();

    // Where typing would go on with the last step; below 0 nothing does.
    private int _typedTo = -1;

    private State Present => new(Text, Caret, Anchor);

    /// <summary>Takes the last change back.</summary>
    public bool Undo() => Step(_past, _future);

    /// <summary>Makes a change again that was taken back.</summary>
    public bool Redo() => Step(_future, _past);

    private bool Step(Stack<State> from, Stack<State> to)
    {
        if (!from.TryPop(out var state))
            return false;
        to.Push(Present);
        (Text, Caret, Anchor) = state;
        _typedTo = -1;
        return true;
    }

    private void Remember(in State before, string inserted)
    {
        _future.Clear();
        var isWord = inserted.Length > 0 && !inserted.AsSpan().ContainsAny(' ', '\u3000');
        if (!isWord || before.Caret != _typedTo || before.Anchor != _typedTo)
            _past.Push(before);
        _typedTo = inserted.Length > 0 ? Caret : -1;
    }

    private void ForgetSteps()
    {
        _past.Clear();
        _future.Clear();
        _typedTo = -1;
    }

    private readonly record struct State(string Text, int Caret, int Anchor);
}
