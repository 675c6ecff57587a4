namespace Ostrel.SQLite;

/// <summary>The column by which a row is found, replaced and deleted.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class PrimaryKeyAttribute : Attribute;
