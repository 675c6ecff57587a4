namespace Ostrel.SQLite;

/// <summary>The table of a record that isn't named after it.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TableAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
