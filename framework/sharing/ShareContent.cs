namespace Ostrel;

/// <summary>What the share sheet offers.</summary>
/// <param name="Text">With tag and link.</param>
/// <param name="Link">Null for none.</param>
/// <param name="PicturePath">Null to share the text or the link.</param>
public sealed record ShareContent(string Text, string Subject, string? Link, string? PicturePath);
