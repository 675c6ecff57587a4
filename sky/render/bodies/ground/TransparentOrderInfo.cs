namespace Ostrel.Sky;

/// <param name="Order">The place among all bodies with transparent layers; 0 is the farthest.</param>
public readonly record struct TransparentOrderInfo(int Order);
