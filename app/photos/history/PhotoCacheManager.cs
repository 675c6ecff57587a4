namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>The history of a photo's settings. It knows the stored state, and one to which a whole group of changes can be taken back.</summary>
public sealed class PhotoCacheManager : CacheManager<PhotoMetadata>
{
    private const int NoMark = -1;

    private int _markedIteration = NoMark;
    private PhotoMetadata? _saved;

    public bool IsChangedAfterMarked { get; private set; }
    public bool IsSavable => Current != null && Current != _saved;

    public override int CurrentIteration
    {
        get => base.CurrentIteration;
        protected set
        {
            base.CurrentIteration = value;
            IsChangedAfterMarked = _markedIteration != NoMark;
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

    public void MarkLastIteration() => (_markedIteration, IsChangedAfterMarked) = (CurrentIteration, false);
    public void ResetMarkedIteration() => (_markedIteration, IsChangedAfterMarked) = (NoMark, false);

    /// <summary>Forgets what has come since the mark, and the mark.</summary>
    public PhotoMetadata? ReturnToMarkedIteration()
    {
        if (_markedIteration != NoMark)
        {
            CurrentIteration = Math.Min(_markedIteration, All.Count - 1);
            RemoveExcess();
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
