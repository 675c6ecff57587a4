using System.Globalization;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>Works out a formula of numbers, the four operations, a leading minus and brackets: nothing that a file could do harm with.</summary>
internal ref struct Arithmetic
{
    private const int DeepestBrackets = 64;

    private readonly ReadOnlySpan<char> _text;
    private int _at;
    private int _depth;

    private Arithmetic(ReadOnlySpan<char> text) => _text = text;

    /// <summary>Null for what isn't a formula, or has no finite value.</summary>
    public static double? Evaluate(string text)
    {
        var formula = new Arithmetic(text);
        return formula.Sum() is { } value && formula.Next() == '\0' && double.IsFinite(value) ? value : null;
    }

    private double? Sum()
    {
        var value = Product();
        while (value != null && Next() is '+' or '-')
            value = _text[_at++] == '+' ? value + Product() : value - Product();
        return value;
    }

    private double? Product()
    {
        var value = Factor();
        while (value != null && Next() is '*' or '/')
            value = _text[_at++] == '*' ? value * Factor() : value / Factor();
        return value;
    }

    private double? Factor()
    {
        if (Next() is '-' or '(' && ++_depth > DeepestBrackets)
            return null;
        switch (Next())
        {
            case '-':
                _at++;
                var positive = Factor();
                _depth--;
                return -positive;
            case '(':
                _at++;
                var inner = Sum();
                if (Next() != ')')
                    return null;
                _at++;
                _depth--;
                return inner;
            default:
                return Number();
        }
    }

    // "0.25", "1E-05"
    private double? Number()
    {
        var from = _at;
        while (_at < _text.Length && (char.IsAsciiDigit(_text[_at]) || _text[_at] is '.' or 'E' or 'e'
            || (_text[_at] is '+' or '-' && _at > from && _text[_at - 1] is 'E' or 'e')))
            _at++;
        return double.TryParse(_text[from.._at], NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent, CultureInfo.InvariantCulture, out var value)
            ? value : null;
    }

    /// <summary>The next sign that isn't a blank; 0 at the end.</summary>
    private char Next()
    {
        while (_at < _text.Length && char.IsWhiteSpace(_text[_at]))
            _at++;
        return _at < _text.Length ? _text[_at] : '\0';
    }
}
