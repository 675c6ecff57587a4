namespace Ostrel.NoctovaPro;

/// <summary>A screen whose rows change the sky: where a wide window has a free half, one sees there what they do.</summary>
public interface IChangesSky;
