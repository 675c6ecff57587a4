using System.Globalization;

namespace Ostrel.Astronomy;

/// <summary>Takes the values of one row of a <see cref="TheoryTable"/> one after the other, without a copy of each.</summary>
internal ref struct TableRow(ReadOnlySpan<char> row)
{
    private ReadOnlySpan<char> rest = row;

    public readonly bool HasMore => !rest.IsEmpty;

    public ReadOnlySpan<char> Word()
    {
        int end = rest.IndexOf(' ');
        ReadOnlySpan<char> word = end < 0 ? rest : rest[..end];
        rest = end < 0 ? default : rest[(end + 1)..];
        return word;
    }

    public double Number() => double.Parse(Word(), NumberStyles.Float, CultureInfo.InvariantCulture);

    public int Integer() => int.Parse(Word(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
}
