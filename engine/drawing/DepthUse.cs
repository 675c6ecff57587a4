namespace Ostrel;

/// <summary>What a shader does with the depth buffer.</summary>
internal enum DepthUse { None, Test, Write }
