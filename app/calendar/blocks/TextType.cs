namespace Ostrel.NoctovaPro;

/// <summary>How a time is written: as a link, one of a neighbouring day with its mark, plain, or as a dash where there is none.</summary>
public enum TextType { TextHref, PlusOneHref, MinusOneHref, Text, Dash, None }
