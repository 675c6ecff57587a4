namespace Ostrel;

/// <summary>A rich text made ready to be laid out.</summary>
/// <param name="StringWithoutLinkTags">Each link's tags are a colour tag now, whose colour comes later.</param>
/// <param name="IsTagMapWithoutLinkTags">For each of its characters whether it belongs to a tag, so that it isn't drawn.</param>
/// <param name="Hrefs">The links that lead somewhere.</param>
public readonly record struct TagProcessingResult(string StringWithoutLinkTags, bool[] IsTagMapWithoutLinkTags, List<HrefInfo> Hrefs);
