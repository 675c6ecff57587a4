namespace Ostrel.SQLite;

/// <summary>A property that its table doesn't hold.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NoColumnAttribute : Attribute;
