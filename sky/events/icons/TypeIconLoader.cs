namespace Ostrel.Sky;

/// <summary>Icon templates in three sizes, by the key of a kind of object or event.</summary>
public sealed class TypeIconLoader
{
    public Template? GetLargeTypeIconTemplate(string? key) => null;
    public Template? GetMediumTypeIconTemplate(string? key) => null;
    public Template? GetSmallTypeIconTemplate(string? key) => null;
}
