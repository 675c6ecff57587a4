namespace Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;

/// <summary>A translated template with messages in the places of its tags. The order is the template's: each language has its own.</summary>
/// <param name="localizedString">Every tag stands in it once. One that it lacks, as an untranslated key lacks them all, comes before the others.</param>
/// <param name="nested">What stands for which tag.</param>
public class LocalizedMessage(string? localizedString, params (string Tag, ICompositeMessage Message)[] nested) : ICompositeMessage
{
    private readonly string _localizedString = localizedString ?? "";
    private readonly (string Tag, ICompositeMessage Message)[] _nested = localizedString == null ? [] : nested;
    private ICompositeMessage[]? _content;
    private string? _phrase;

    public virtual ICompositeMessage[] Content() => _content ??= Assemble();
    public virtual string Phrase() => _phrase ??= string.Concat(Content().Select(static piece => piece.Phrase()));

    private ICompositeMessage[] Assemble()
    {
        var pieces = new List<ICompositeMessage>();
        var sorted = _nested.OrderBy(pair => _localizedString.IndexOf(pair.Tag, StringComparison.Ordinal)).ToArray();
        for (var i = 0; i < sorted.Length; i++)
        {
            if (i == 0)
                AddText(pieces, Before(sorted[0].Tag));
            pieces.AddRange(sorted[i].Message.Content());
            AddText(pieces, i + 1 < sorted.Length ? Between(sorted[i].Tag, sorted[i + 1].Tag) : After(sorted[i].Tag));
        }
        return [.. pieces];
    }

    private static void AddText(List<ICompositeMessage> pieces, string text)
    {
        if (text.Length > 0)
            pieces.Add(new Message(text));
    }

    private string Before(string tag) =>
        _localizedString.Split('\n')[0] is var line && line.LastIndexOf(tag, StringComparison.Ordinal) is > 0 and var end ? line[..end] : "";

    private string Between(string tag, string next)
    {
        foreach (var line in _localizedString.Split('\n'))
        {
            var start = line.IndexOf(tag, StringComparison.Ordinal) + tag.Length;
            if (start >= tag.Length && line.LastIndexOf(next, StringComparison.Ordinal) is var end && end > start)
                return line[start..end];
        }
        return "";
    }

    private string After(string tag)
    {
        var text = _localizedString.EndsWith('\n') ? _localizedString[..^1] : _localizedString;
        var line = text[(text.LastIndexOf('\n') + 1)..];
        return line.IndexOf(tag, StringComparison.Ordinal) is >= 0 and var start ? line[(start + tag.Length)..] : "";
    }
}
