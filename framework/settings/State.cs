namespace Ostrel;

/// <summary>One setting or remembered fact: read when first asked for, kept in memory, stored and announced whenever it changes.</summary>
/// <remarks>Prefix and key are joined as they are: the prefix carries its own dot where one is wanted.</remarks>
public abstract class State<T>(T defaultValue, string key, string prefix)
{
    private T _value = default!;
    private bool _isCached;

    public event Action? ValueChanged;

    public string Key { get; } = key;
    public string Prefix { get; } = prefix;
    public virtual string PrefsKey => Prefix + Key;

    public virtual T Value
    {
        get => _isCached ? _value : Load();
        set
        {
            var isSame = _isCached && Same(_value, value);
            Keep(value);
            if (!isSame) UpdateValue();
        }
    }

    /// <summary>Hands the value that is held in memory to the store, which puts it on the disk within a second or two: a slider saves in every frame.</summary>
    public virtual void Save()
    {
        if (_isCached || default(T) is null) Write(PrefsKey, _value);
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
