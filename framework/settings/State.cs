namespace Ostrel;

/// <summary>One setting or remembered fact: read when first asked for, kept in memory, stored and announced whenever it changes.</summary>
/// <remarks>Prefix and key are joined as they are: the prefix carries its own dot where one is wanted.</remarks>
public abstract class State<T>(T defaultValue, string key, string prefix)
{
    private T _value = default!;
    private bool _isCached;
    private T _borrowed = default!;
    private bool _isBorrowed;

    public event Action? ValueChanged;

    public string Key { get; } = key;
    public string Prefix { get; } = prefix;
    public virtual string PrefsKey => Prefix + Key;

    /// <summary>What a new profile has.</summary>
    public T Default => defaultValue;

    public virtual T Value
    {
        get => _isBorrowed ? _borrowed : _isCached ? _value : Load();
        set
        {
            var isSame = _isCached && !_isBorrowed && Same(_value, value);
            _isBorrowed = false;
            Keep(value);
            if (!isSame)
                UpdateValue();
        }
    }

    /// <summary>Another value for a while, for a picture for instance: everybody sees it, and the store keeps the user's.</summary>
    public void Borrow(T value)
    {
        var isSame = Same(Value, value);
        (_borrowed, _isBorrowed) = (value, true);
        if (!isSame)
            ValueChanged?.Invoke();
    }

    /// <summary>Back to the user's own value.</summary>
    public void GiveBack()
    {
        if (!_isBorrowed)
            return;
        _isBorrowed = false;
        if (!Same(Value, _borrowed))
            ValueChanged?.Invoke();
        _borrowed = default!;
    }

    /// <summary>Hands the value that is held in memory to the store, which puts it on the disk within a second or two: a slider saves in every frame.</summary>
    public virtual void Save()
    {
        if (_isCached || default(T) is null)
            Write(PrefsKey, _value);
    }

    protected abstract T Read(string prefsKey, T defaultValue);
    protected abstract void Write(string prefsKey, T value);
    protected virtual bool Same(T old, T value) => EqualityComparer<T>.Default.Equals(old, value);

    protected void UpdateValue()
    {
        Save();
        ValueChanged?.Invoke();
    }

    private T Load()
    {
        Keep(Read(PrefsKey, defaultValue));
        return _value;
    }

    // No text is no value: the store is asked again.
    private void Keep(T value) => (_value, _isCached) = (value, value is not null);
}
