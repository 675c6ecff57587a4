namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>The history of a photo's settings. It knows the stored state, and one to which a whole group of changes can be taken back.</summary>
public sealed class PhotoCacheManager : CacheManager<PhotoMetadata>
{
    // All states up to the mark: an undo behind it and another change take some of them out of the history.
    private PhotoMetadata[]? _marked;
    private PhotoMetadata? _saved;

    public bool IsChangedAfterMarked { get; private set; }
    public bool IsSavable => Current != null && Current != _saved;

    public override int CurrentIteration
    {
        get => base.CurrentIteration;
        protected set
        {
            base.CurrentIteration = value;
            IsChangedAfterMarked = _marked != null;
        }
    }

    /// <summary>What the disk has. A state that isn't the current one becomes it.</summary>
    public PhotoMetadata? Saved
    {
        get => _saved;
        set
        {
            RemoveExcess();
            if (value != null && value != Current)
                Add(value);
            _saved = value;
        }
    }

    public void MarkLastIteration() =>
        (_marked, IsChangedAfterMarked) = (Current is { } current ? [.. AllCacheUpToCurrent, current] : null, false);

    public void ResetMarkedIteration() => (_marked, IsChangedAfterMarked) = (null, false);

    /// <summary>Forgets what has come since the mark, and the mark.</summary>
    public PhotoMetadata? ReturnToMarkedIteration()
    {
        if (_marked is { } states)
        {
            Remove(0);
            foreach (var state in states)
                Add(state);
            ResetMarkedIteration();
        }

        return Current;
    }

    public override void Clear()
    {
        base.Clear();
        ResetMarkedIteration();
        _saved = null;
    }
}
