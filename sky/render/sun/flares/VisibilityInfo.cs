namespace Ostrel.Sky;

/// <summary>How strong and how large the flares are at a value of their parameter.</summary>
public readonly record struct VisibilityInfo(float Param, float Opacity, float Size);
