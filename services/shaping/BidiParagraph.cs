/*
 * Works out, from one direction class per UTF-16 unit, the order in which the units are shown.
 * VisualOrder pairs the isolates first, because finding the paragraph's direction already jumps
 * over them, then sets levels from the embedding signs, refines them sequence by sequence in
 * Resolve, and ends with the blanks and the reversal. The steps hand their results on in arrays
 * indexed by place in the text: _partners, then _explicit and _codes, then _levels. Within a
 * sequence the rules work on kinds, indexed by place in that sequence. The text and its codes must
 * have the same length.
 */
using static Ostrel.BidiCharmap;

namespace Ostrel;

/// <summary>The Unicode bidirectional algorithm (UAX #9) for one paragraph on one line. Its first strong letter sets the paragraph's direction.</summary>
/// <remarks>The names of the rules stand beside what follows them.</remarks>
internal sealed class BidiParagraph(string text, byte[] codes, BidiBracketMap brackets)
{
    /// <summary>
    /// What would open above this is only counted as lost. Resolve can still add to it, so _levels
    /// may reach 126.
    /// </summary>
    private const int DeepestLevel = 125;
    private const int MostOpenBrackets = 63;
    /// <summary>
    /// No partner in _partners, no strong letter in FirstStrong. 0 wouldn't do: it is a real place
    /// in the one and "from the left" in the other.
    /// </summary>
    private const int None = -1;

    /// <summary>
    /// A copy for the overrides to write into. The parameter codes keeps the classes as they came,
    /// so isolates, removed signs and marks are still recognised under an override.
    /// </summary>
    private readonly byte[] _codes = [.. codes];
    private readonly int[] _explicit = new int[codes.Length];
    private readonly int[] _levels = new int[codes.Length];

    // From the sign that begins an isolate to the one that ends it, and back.
    private readonly int[] _partners = new int[codes.Length];

    /// <summary>For each place on the line the place in the text whose sign stands there.</summary>
    public int[] VisualOrder()
    {
        FindIsolates();
        var paragraph = FirstStrong(0, codes.Length) == 1 ? 1 : 0;
        SetExplicitLevels(paragraph);
        foreach (var sequence in Sequences())
            Resolve(sequence, paragraph);
        KeepBlanks(paragraph);
        return Reorder();
    }

    private static bool IsIsolate(byte code) => code is LRI or RLI or FSI;
    private static bool IsRemoved(byte code) => code is LRE or RLE or LRO or RLO or PDF or BN;
    private static bool IsNeutral(byte code) => code is B or S or WS or ON or LRI or RLI or FSI or PDI;
    private static byte Direction(int level) => level % 2 == 0 ? L : R;

    // BD9
    private void FindIsolates()
    {
        Array.Fill(_partners, None);
        var open = new Stack<int>();
        for (var i = 0; i < codes.Length; i++)
        {
            // An end takes the latest begin still open: in LRI RLI PDI, place 2 pairs with 1, and
            // 0 keeps None. No pair spans a separator.
            if (IsIsolate(codes[i]))
                open.Push(i);
            else if (codes[i] == B)
                open.Clear();
            else if (codes[i] == PDI && open.TryPop(out var begin))
                (_partners[begin], _partners[i]) = (i, begin);
        }
    }

    /// <summary>P2, P3: 0 from the left, 1 from the right, or none. What is isolated doesn't count.</summary>
    private int FirstStrong(int from, int to)
    {
        for (var i = from; i < to; i++)
        {
            if (codes[i] is L or R or AL)
                return codes[i] == L ? 0 : 1;
            if (codes[i] == B)
                return None;
            if (!IsIsolate(codes[i]))
                continue;
            if (_partners[i] == None)
                return None;
            i = _partners[i];
        }

        return None;
    }

    // X1 to X8
    private void SetExplicitLevels(int paragraph)
    {
        // The top entry holds for the current sign, and ON means no override. The paragraph's
        // entry at the bottom is never popped without being replaced at once, so Peek always finds
        // one.
        var open = new Stack<(int Level, byte Override, bool IsIsolate)>();
        open.Push((paragraph, ON, false));
        // Begins that found no room are counted, so that their ends don't close something that was
        // really opened.
        var (lostIsolates, lostEmbeddings, isolates) = (0, 0, 0);
        for (var i = 0; i < codes.Length; i++)
        {
            var code = codes[i];
            var (level, forced, _) = open.Peek();
            switch (code)
            {
                case RLE or LRE or RLO or LRO:
                    _explicit[i] = level;
                    // After one lost embedding the next are lost too, even if they would fit: at
                    // level 124 an LRE needs 126 and fails, and an RLE behind it fails as well,
                    // though 125 is allowed.
                    if (Next(level, code is RLE or RLO) is var embedded and <= DeepestLevel && lostIsolates == 0 && lostEmbeddings == 0)
                        open.Push((embedded, code switch { RLO => R, LRO => L, _ => ON }, false));
                    else if (lostIsolates == 0)
                        lostEmbeddings++;
                    break;
                case RLI or LRI or FSI:
                    Set(i, level, forced);
                    var end = _partners[i] == None ? codes.Length : _partners[i];
                    var fromRight = code == RLI || (code == FSI && FirstStrong(i + 1, end) == 1);
                    if (Next(level, fromRight) is var isolated and <= DeepestLevel && lostIsolates == 0 && lostEmbeddings == 0)
                    {
                        isolates++;
                        open.Push((isolated, ON, true));
                    }
                    else
                    {
                        lostIsolates++;
                    }

                    break;
                case PDI:
                    if (lostIsolates > 0)
                    {
                        lostIsolates--;
                    }
                    else if (isolates > 0)
                    {
                        // The end of an isolate also ends the embeddings left open in it, lost or
                        // not. As isolates is above 0, the loop meets an isolate's entry before
                        // the stack runs out.
                        lostEmbeddings = 0;
                        while (!open.Pop().IsIsolate)
                            continue;
                        isolates--;
                    }

                    Set(i, open.Peek().Level, open.Peek().Override);
                    break;
                case PDF:
                    _explicit[i] = level;
                    if (lostIsolates > 0)
                        break;
                    if (lostEmbeddings > 0)
                        lostEmbeddings--;
                    else if (!open.Peek().IsIsolate && open.Count > 1)
                        open.Pop();
                    break;
                case B:
                    _explicit[i] = paragraph;
                    open.Clear();
                    open.Push((paragraph, ON, false));
                    (lostIsolates, lostEmbeddings, isolates) = (0, 0, 0);
                    break;
                default:
                    Set(i, level, code == BN ? ON : forced);
                    break;
            }
        }
    }

    /// <summary>
    /// The least odd or even level above this one: from 0 it is 1 or 2, from 1 it is 3 or 2.
    /// </summary>
    private static int Next(int level, bool fromRight) => fromRight ? (level + 1) | 1 : (level + 2) & ~1;

    private void Set(int place, int level, byte forced)
    {
        _explicit[place] = level;
        if (forced != ON)
            _codes[place] = forced;
    }

    /// <summary>BD13: runs of one level, those on both sides of an isolate joined; without the signs that X9 removes.</summary>
    private List<List<int>> Sequences()
    {
        var sequences = new List<List<int>>();
        var byIsolate = new Dictionary<int, List<int>>();
        List<int>? current = null;
        for (var i = 0; i < codes.Length; i++)
        {
            if (IsRemoved(codes[i]))
                continue;
            if (current == null || _explicit[current[^1]] != _explicit[i])
            {
                // The end of an isolate goes back to the list of its begin: a RLI b PDI c gives
                // the places 0 1 3 4 and, apart, 2. After an empty or lost isolate the level
                // hasn't changed, and the list simply goes on.
                if (codes[i] == PDI && _partners[i] != None)
                    current = byIsolate[_partners[i]];
                else
                    sequences.Add(current = []);
            }

            current.Add(i);
            if (IsIsolate(codes[i]) && _partners[i] != None)
                byIsolate[i] = current;
        }

        return sequences;
    }

    private void Resolve(List<int> sequence, int paragraph)
    {
        var level = _explicit[sequence[0]];
        var (first, last) = (sequence[0], sequence[^1]);

        // X10
        var before = first - 1;
        while (before >= 0 && IsRemoved(codes[before]))
            before--;
        var after = last + 1;
        while (after < codes.Length && IsRemoved(codes[after]))
            after++;
        var isOpen = IsIsolate(codes[last]) && _partners[last] == None;
        // These stand in for strong letters beyond both ends; the higher of the two levels that
        // meet there decides. A sequence of level 0 followed by level 1 has R as its end.
        var start = Direction(Math.Max(level, before < 0 ? paragraph : _explicit[before]));
        var end = Direction(Math.Max(level, isOpen || after == codes.Length ? paragraph : _explicit[after]));

        var kinds = sequence.ConvertAll(place => _codes[place]).ToArray();
        ResolveWeak(kinds, start);
        ResolveBrackets(sequence, kinds, Direction(level), start);
        ResolveNeutral(kinds, Direction(level), start, end);

        // I1, I2
        for (var i = 0; i < kinds.Length; i++)
        {
            // Only L, R, EN and AN are left by now. At level 0, R goes to 1 and numbers to 2; at
            // level 1, R stays and all others go to 2.
            _levels[sequence[i]] = level + (level % 2 == 0
                ? kinds[i] switch { R => 1, L => 0, _ => 2 }
                : kinds[i] == R ? 0 : 1);
        }
    }

    private static void ResolveWeak(byte[] kinds, byte start)
    {
        // W1 to W3. An isolate counts as a neutral sign for the marks on it.
        var strong = start;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == NSM)
                kinds[i] = i == 0 ? start : IsIsolate(kinds[i - 1]) || kinds[i - 1] == PDI ? ON : kinds[i - 1];
        }

        for (var i = 0; i < kinds.Length; i++)
        {
            // Must run while AL still differs from R: EN becomes AN after AL, but not after R, and
            // the next loop wipes out the difference.
            if (kinds[i] is L or R or AL)
                strong = kinds[i];
            else if (kinds[i] == EN && strong == AL)
                kinds[i] = AN;
        }

        for (var i = 0; i < kinds.Length; i++)
            if (kinds[i] == AL)
                kinds[i] = R;

        // W4
        for (var i = 1; i + 1 < kinds.Length; i++)
        {
            // A single separator joins numbers of one kind: EN CS EN becomes EN EN EN. Of two in a
            // row neither has a number on both sides, so both become ON below.
            if (kinds[i - 1] == kinds[i + 1] && ((kinds[i - 1] == EN && kinds[i] is ES or CS) || (kinds[i - 1] == AN && kinds[i] == CS)))
                kinds[i] = kinds[i - 1];
        }

        // W5, W6
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is not ET)
                continue;
            var end = i;
            while (end < kinds.Length && kinds[end] == ET)
                end++;
            // The row is judged as a whole, so a number at either end turns all of it: ET ET EN
            // becomes EN EN EN.
            var isNumber = (i > 0 && kinds[i - 1] == EN) || (end < kinds.Length && kinds[end] == EN);
            kinds.AsSpan(i, end - i).Fill(isNumber ? EN : ON);
            i = end - 1;
        }

        // W7
        strong = start;
        for (var i = 0; i < kinds.Length; i++)
        {
            // Numbers that follow L become L, so at level 0 they stay there instead of rising to
            // 2.
            if (kinds[i] is ES or CS)
                kinds[i] = ON;
            else if (kinds[i] is L or R)
                strong = kinds[i];
            else if (kinds[i] == EN && strong == L)
                kinds[i] = L;
        }
    }

    // N0
    private void ResolveBrackets(List<int> sequence, byte[] kinds, byte embedding, byte start)
    {
        // Turn writes into kinds, so a pair that is settled counts as strong for the pairs after
        // it. That is why the order matters.
        foreach (var (opening, closing) in Pairs(sequence, kinds))
        {
            var (hasEmbedding, hasOther) = (false, false);
            for (var i = opening + 1; i < closing; i++)
            {
                if (Strong(kinds[i]) is not { } kind)
                    continue;
                hasEmbedding |= kind == embedding;
                hasOther |= kind != embedding;
            }

            if (!hasEmbedding && !hasOther)
                continue;
            var both = embedding;
            if (!hasEmbedding)
            {
                // Inside there is only the other direction, so the nearest strong kind before the
                // pair decides. At level 0, the pair in R ( R ) becomes R, but in L ( R ) it
                // becomes L.
                var context = start;
                for (var i = opening - 1; i >= 0; i--)
                {
                    if (Strong(kinds[i]) is not { } kind)
                        continue;
                    context = kind;
                    break;
                }

                both = context;
            }

            Turn(opening, both);
            Turn(closing, both);
        }

        // Marks on a bracket go with it.
        void Turn(int place, byte direction)
        {
            kinds[place] = direction;
            // ResolveWeak has made these marks ON like their bracket; only the untouched codes
            // still show them as marks.
            for (var i = place + 1; i < kinds.Length && codes[sequence[i]] == NSM; i++)
                kinds[i] = direction;
        }
    }

    /// <summary>BD16, in the order of the opening ones.</summary>
    private List<(int Opening, int Closing)> Pairs(List<int> sequence, byte[] kinds)
    {
        var pairs = new List<(int Opening, int Closing)>();
        var open = new List<int>();
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != ON)
                continue;
            var sign = text[sequence[i]];
            var type = brackets.GetBracketType(sign);
            if (type == BidiBracketMap.Opening)
            {
                // One opening too many gives up the whole sequence, with the pairs already found.
                if (open.Count == MostOpenBrackets)
                    return [];
                open.Add(i);
            }
            else if (type == BidiBracketMap.Closing)
            {
                var partner = open.FindLastIndex(place => text[sequence[place]] == brackets.GetPairedBracket(sign));
                if (partner < 0)
                    continue;
                pairs.Add((open[partner], i));
                // Openings left unclosed inside the pair go too: in ( [ ) ] the last sign finds no
                // partner.
                open.RemoveRange(partner, open.Count - partner);
            }
        }

        pairs.Sort();
        return pairs;
    }

    private static byte? Strong(byte kind) => kind switch { L => L, R or EN or AN => R, _ => null };

    // N1, N2
    private static void ResolveNeutral(byte[] kinds, byte embedding, byte start, byte end)
    {
        for (var i = 0; i < kinds.Length; i++)
        {
            if (!IsNeutral(kinds[i]))
                continue;
            var next = i;
            while (next < kinds.Length && IsNeutral(kinds[next]))
                next++;
            // Strong can't give null here: the weak rules leave only L, R, EN, AN and neutral
            // kinds, and the row takes in all neutral neighbours.
            var before = i == 0 ? start : Strong(kinds[i - 1])!.Value;
            var after = next == kinds.Length ? end : Strong(kinds[next])!.Value;
            kinds.AsSpan(i, next - i).Fill(before == after ? before : embedding);
            i = next - 1;
        }
    }

    /// <summary>L1: separators, and blanks before them and at the end of the line, stand as the paragraph does.</summary>
    private void KeepBlanks(int paragraph)
    {
        // What X9 removed goes with the sign before it.
        for (var i = 0; i < codes.Length; i++)
            if (IsRemoved(codes[i]))
                _levels[i] = i == 0 ? paragraph : _levels[i - 1];

        var isEnd = true;
        for (var i = codes.Length - 1; i >= 0; i--)
        {
            // Going backwards, a separator starts the row anew and so catches the blanks before
            // it. It reads codes, as an override would hide a blank.
            isEnd = codes[i] is B or S || (isEnd && (codes[i] is WS or PDI || IsIsolate(codes[i]) || IsRemoved(codes[i])));
            if (isEnd)
                _levels[i] = paragraph;
        }
    }

    // L2
    private int[] Reorder()
    {
        var order = Enumerable.Range(0, codes.Length).ToArray();
        // The levels needn't move along with order, since a run at a lower level contains the runs
        // above it. Levels 0 1 2 2 1 give 0 1 3 2 4 at level 2, then 0 4 2 3 1 at level 1, so the
        // inner run reads forwards again. An empty text has no highest level and takes 0.
        for (var level = _levels.DefaultIfEmpty(0).Max(); level > 0; level--)
        {
            for (var i = 0; i < order.Length; i++)
            {
                var end = i;
                while (end < order.Length && _levels[end] >= level)
                    end++;
                if (end > i)
                    Array.Reverse(order, i, end - i);
                // Where no run begins, end equals i, and without Max the loop would stay on this
                // place forever.
                i = Math.Max(i, end - 1);
            }
        }

        return order;
    }
}
