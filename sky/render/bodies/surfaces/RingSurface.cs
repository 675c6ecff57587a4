namespace Ostrel.Sky;

/// <summary>The rings of a planet.</summary>
public class RingSurface : BaseSurface;
