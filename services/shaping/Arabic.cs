using System.Text;

namespace Ostrel;

/// <summary>Gives Arabic letters the form that they take between their neighbours, for renderers that can't.</summary>
/// <remarks>Ours can: shaped twice, words fall apart.</remarks>
public static class Arabic
{
    private const char Lam = '\u0644';
    private const char FirstLetter = '\u0621';
    private const char LastLetter = '\u064A';
    private const char FirstForm = '\uFE80';
    private const char LastForm = '\uFEF4';

    // Added to a letter's lone form: 1 when it joins the one before, 2 when it joins the next.
    private const int Before = 1;
    private const int After = 2;

    private enum Position { NONE, BEFORE, DUAL, CAUSING }

    // From U+0621 on, a sign for each letter: none, joined to the one before, on both sides, and the stroke that only joins.
    private const string LinkTypes = "nbbbbdbdbdddddbbbbddddddddnnnnncdddddddbbd";

    // The lone forms; 0 for what has none.
    private static readonly char[] _forms = MakeForms();

    /// <summary>The text in the forms of its letters. Lam and alef become one sign, and marks between them vanish.</summary>
    public static string Process(string text)
    {
        var shaped = new StringBuilder(text.Length);
        var isJoined = false;
        for (var i = 0; i < text.Length; i++)
        {
            var letter = text[i];
            // A mark stands above or below its letter and leaves the line unbroken.
            if (IsTransparent(letter))
            {
                shaped.Append(letter);
                continue;
            }
            var type = TypeOf(letter);
            var before = isJoined && type != Position.NONE ? Before : 0;
            var next = i + 1;
            while (next < text.Length && IsTransparent(text[next]))
                next++;
            var following = next < text.Length ? text[next] : '\0';
            if (letter == Lam && LamAlef(following) is not '\0' and var both)
            {
                shaped.Append((char)(both + before));
                (i, isJoined) = (next, false);
                continue;
            }
            var after = type is Position.DUAL or Position.CAUSING && TypeOf(following) != Position.NONE ? After : 0;
            shaped.Append(type == Position.CAUSING || Form(letter) == 0 ? letter : (char)(Form(letter) + before + after));
            isJoined = after != 0;
        }
        return shaped.ToString();
    }

    /// <summary>The letter that has this form; what is no form of a letter stays.</summary>
    public static char UnlinkChar(char form)
    {
        if (form is < FirstForm or > LastForm)
            return form;
        var letter = _forms.Length - 1;
        while (_forms[letter] == 0 || _forms[letter] > form)
            letter--;
        return (char)(FirstLetter + letter);
    }

    /// <summary>The alef of a sign that lam and alef share; all others stay.</summary>
    public static char UnlinkLamAlef(char form) => form is >= '\uFEF5' and <= '\uFEFC' ? "\u0622\u0623\u0625\u0627"[(form - '\uFEF5') / 2] : form;

    private static bool IsTransparent(char sign) => sign is >= '\u064B' and <= '\u065E';

    private static char LamAlef(char alef) => alef switch
    {
        '\u0622' => '\uFEF5',
        '\u0623' => '\uFEF7',
        '\u0625' => '\uFEF9',
        '\u0627' => '\uFEFB',
        _ => '\0',
    };

    private static char Form(char letter) => letter is >= FirstLetter and <= LastLetter ? _forms[letter - FirstLetter] : '\0';

    private static Position TypeOf(char letter) => letter is < FirstLetter or > LastLetter ? Position.NONE : LinkTypes[letter - FirstLetter] switch
    {
        'b' => Position.BEFORE,
        'd' => Position.DUAL,
        'c' => Position.CAUSING,
        _ => Position.NONE,
    };

    /// <summary>They follow each other in the order of the letters: one, two or four for each.</summary>
    private static char[] MakeForms()
    {
        var forms = new char[LinkTypes.Length];
        var form = FirstForm;
        for (var i = 0; i < forms.Length; i++)
        {
            var letter = (char)(FirstLetter + i);
            if (letter is >= '\u063B' and <= '\u0640')
                continue;
            forms[i] = form;
            form += (char)(LinkTypes[i] switch { 'b' => 2, 'd' => 4, _ => 1 });
        }
        return forms;
    }
}
