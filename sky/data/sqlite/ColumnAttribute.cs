namespace Ostrel.SQLite;

/// <summary>The column of a property that isn't named after it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
