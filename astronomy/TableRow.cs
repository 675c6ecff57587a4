using System.Globalization;

namespace Ostrel.Astronomy;

/// <summary>Takes the values of one row of a <see cref="TheoryTable"/> one after the other, without a copy of each.</summary>
internal ref struct TableRow(ReadOnlySpan<char> row)
{
    private ReadOnlySpan<char> _rest = row;

    public readonly bool HasMore => !_rest.IsEmpty;

    public ReadOnlySpan<char> Word()
    {
        int end = _rest.IndexOf(' ');
        ReadOnlySpan<char> word = end < 0 ? _rest : _rest[..end];
        _rest = end < 0 ? default : _rest[(end + 1)..];
        return word;
    }

    public double Number() => double.Parse(Word(), NumberStyles.Float, CultureInfo.InvariantCulture);

    public int Integer() => int.Parse(Word(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
}
