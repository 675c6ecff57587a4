namespace Ostrel;

/// <summary>Which pair of passes blurs.</summary>
public enum BlurType { StandardGauss, SgxGauss }
