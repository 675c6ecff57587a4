namespace Ostrel;

/// <summary>Labels that stand side by side and have one size: that of the one with the least room for its words.</summary>
/// <remarks>What is hidden counts too, as if it stood beside: nothing changes its size when another tab is chosen.</remarks>
public sealed class TextRow
{
    private readonly List<(SpriteText Text, float Own)> _texts = [];
    private float _size;

    /// <summary>Joins all labels below these controls that may shrink, those of each style among themselves.</summary>
    public static void Join(params ReadOnlySpan<Control> controls)
    {
        var (rows, texts) = (new Dictionary<string, TextRow>(), new List<SpriteText>());
        foreach (var control in controls)
        {
            texts.Clear();
            control.SceneObject.All(texts);
            foreach (var text in texts)
                if (text.MinCharacterSize > 0)
                    (rows.TryGetValue(text.CharacterSizeTag, out var row) ? row : rows[text.CharacterSizeTag] = new()).Add(text);
        }
    }

    public void Add(SpriteText text)
    {
        text.Row = this;
        _texts.Add((text, 0));
    }

    /// <param name="own">The size at which the text fits its room.</param>
    /// <param name="room">Pixels.</param>
    /// <returns>That at which all do.</returns>
    internal float Share(SpriteText text, float own, float room)
    {
        var least = float.MaxValue;
        foreach (var (other, size) in _texts)
        {
            if (other == text || !other.IsAlive())
                continue;
            if (size > 0 && other.IsRunning)
                least = Math.Min(least, size);
            else
                own = other.Shrunk(own, text, room);
        }

        least = Math.Min(least, own);
        for (var i = 0; i < _texts.Count; i++)
        {
            if (_texts[i].Text == text)
                _texts[i] = (text, own);
            else if (least != _size && _texts[i].Text.IsAlive())
                _texts[i].Text.LayoutAgain();
        }

        _size = least;
        return least;
    }
}
