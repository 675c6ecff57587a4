namespace Ostrel;

/// <summary>Marks a control that reaches under the unsafe edges of the screen.</summary>
public sealed class IgnoreSafeZoneFlag : Component
{
}
