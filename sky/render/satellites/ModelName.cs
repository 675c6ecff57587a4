namespace Ostrel.Sky;

/// <summary>Names of models come from catalogues and become parts of paths: only plain ones will do.</summary>
internal static class ModelName
{
    public const string Common = "Default";

    public static string Plain(string? name, string otherwise = Common) =>
        name is { Length: > 0 } && name.All(static it => char.IsAsciiLetterOrDigit(it) || it is '-' or '_') ? name : otherwise;
}
