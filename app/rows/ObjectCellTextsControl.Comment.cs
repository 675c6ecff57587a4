using System.Globalization;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// The comment: other names of the object, and among them the one under which it was found.
public partial class ObjectCellTextsControl
{
    // Between a figure and the name that was found.
    private const string Gap = "        ";

    public string GetCommentText() => !string.IsNullOrEmpty(_comment) ? GetCustomComment(_skyObject!, _comment) : _skyObject switch
    {
        Satellite satellite => GetSatelliteComment(satellite),
        Star or DeepSpaceObject => GetCatalogsComment(_skyObject),
        _ => GetPrefixComment(),
    };

    /// <summary>Points that the row of an object needs at a width, unless its list has a comment of its own.</summary>
    /// <param name="found">The text under which the search has found it.</param>
    public static float RowHeight(SkyObject obj, ISkyObjectsInfoProvider infoProvider, SearchItem.SearchText? found, float width)
    {
        if (obj is Star or DeepSpaceObject or Satellite)
            return RowTexts.TallRow;
        var title = TitleOf(obj, infoProvider);
        return RowTexts.RowHeight(title, found != null && Without(found.Original, title, KindOf(obj, infoProvider)) != null, width);
    }

    /// <summary>Of several names those that have room: half a number is another one.</summary>
    private void ShortenComment()
    {
        while (!CommentText.Fits(CommentText.Text, Width) && CommentText.Text.LastIndexOf(", ", StringComparison.Ordinal) is > 0 and var end)
            CommentText.Text = CommentText.Text[..end];
    }

    /// <summary>After the words of the list.</summary>
    private string GetCustomComment(SkyObject skyObject, string comment)
    {
        if (GetPrefix() is not { Length: > 0 } found)
            return comment;
        found = AsWritten(found, _infoProvider.GetCatalogNames(skyObject)) ?? found;
        return Collides(found, GetNameText()) || Collides(found, GetTypeText()) || comment.Contains(found, StringComparison.Ordinal)
            ? comment : comment + Gap + Link(found);
    }

    private string GetSatelliteComment(Satellite satellite)
    {
        var title = Localization.Localize("NORAD_ID");
        var (number, typed) = (Number(" "), Number(""));
        var found = GetRest();
        if (string.IsNullOrEmpty(found))
            return number;
        return Collides(found, number) || Collides(found, typed) ? Link(number) : Link(found) + ", " + number;

        string Number(string gap) => string.Create(CultureInfo.InvariantCulture, $"{title}{gap}{satellite.NoradId}");
    }

    private string GetCatalogsComment(SkyObject skyObject)
    {
        var names = new List<string>(_infoProvider.GetCatalogNames(skyObject) ?? []);
        var found = GetPrefix();
        if (found != null && AsWritten(found, names) is { } written)
        {
            names.Remove(written);
            found = written;
        }
        names.Remove(GetNameText());
        var rest = string.Join(", ", names);
        found = Without(found);
        return string.IsNullOrEmpty(found) ? rest : Link(found) + (rest.Length > 0 ? ", " + rest : "");
    }

    private string GetPrefixComment() => GetRest() is { Length: > 0 } found ? Link(found) : "";

    /// <summary>The text under which the search has found it, as the user would read it.</summary>
    private string? GetPrefix() => _searchText?.Original;

    private string? GetRest() => Without(GetPrefix());

    // What the other lines say already isn't said again.
    private string? Without(string? found) => Without(found, GetNameText(), GetTypeText());

    private static string? Without(string? found, string title, string type) =>
        string.IsNullOrEmpty(found) || (title.Length > 0 && Collides(found, title)) || (type.Length > 0 && Collides(found, type)) ? null : found;

    private static bool Collides(string found, string text) => text.Contains(found, StringComparison.Ordinal) || found.Contains(text, StringComparison.Ordinal);

    /// <summary>Catalogues write "NGC 224" where people type "NGC224".</summary>
    private static string? AsWritten(string found, IEnumerable<string>? names) =>
        names?.FirstOrDefault(name => name.Replace(" ", "", StringComparison.Ordinal) == found);

    // In the colour of a link, but none: a tap on it opens the row.
    private static string Link(string text)
    {
        var color = Styles.Instance.ColorByKey("HrefColor");
        return string.Create(CultureInfo.InvariantCulture,
            $"<color=#{(byte)(color.R * 255):X2}{(byte)(color.G * 255):X2}{(byte)(color.B * 255):X2}>{text}</color>");
    }
}
