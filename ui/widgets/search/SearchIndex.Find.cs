/*
 * Searches a tree of letters, whose nodes may carry sets of items in _wordInfo, in three ways: for
 * a whole word, for the longest run of common letters, and for the least difference in spelling.
 * For a word that isn't empty, a search calls UpdateIndex, prepares the word and walks from the
 * root's first child with a stack instead of recursion. Scores keeps the best score of an item
 * found on several paths and hands the items back in groups, best first. Only the exact search for
 * several words does without scores: it gathers an unordered set, with the help of
 * LocalSearchIndices where a node has one.
 */
namespace Ostrel;

// Each question walks through the whole tree, children before siblings.
public sealed partial class SearchIndex
{
    /// <summary>
    /// Starting capacities, not limits: the stacks and the dictionary grow beyond them.
    /// </summary>
    private const int UsualDepth = 200, UsualFinds = 500;
    private const int WordStartScore = 10000, InnerScore = 1000;
    private const float CommonLetterScore = 100;
    /// <summary>
    /// Unlike is what FindMinDiff returns when it reaches no item. A letter too many or too few
    /// costs 4 and a wrong one 5, so a replacement is cheaper than leaving one out and adding
    /// another, which costs 8.
    /// </summary>
    private const float Unlike = 100000, Missing = 4, Other = 5;

    /// <summary>
    /// Both comparers turn the order round, so that the first group in Scores is the best one;
    /// Scores.Best relies on that.
    /// </summary>
    private static readonly IComparer<int> _descending = Comparer<int>.Create(static (a, b) => b.CompareTo(a));
    private static readonly IComparer<float> _descendingFloat = Comparer<float>.Create(static (a, b) => b.CompareTo(a));

    public void FindExactSubsting(string word, ref List<SearchItem> result, bool prefixMatching) => FindExactSubsting([word], ref result, prefixMatching);

    /// <summary>What contains the first word and has texts that begin with the others. Of a single word the best finds stand first.</summary>
    /// <param name="prefixMatching">The word has to begin a word.</param>
    public void FindExactSubsting(string[]? words, ref List<SearchItem> result, bool prefixMatching)
    {
        result.Clear();
        if (words is not [{ Length: > 0 } first, ..])
            return;
        UpdateIndex();
        var word = PrepareString(first);
        // With an empty second word the search is that for a single one, and later words are
        // ignored.
        var second = words.Length > 1 && words[1].Length > 0 ? words[1] : null;
        if (this == _instance)
            Log.Info($"FindExactSubsting({word}, {second})");
        if (second == null)
        {
            var scores = new Scores<int>(_descending);
            WalkExact(word, prefixMatching, (set, isWordStart, _) =>
            {
                // With multiplier 1 and priority 50, a find at the start of a word scores 10050
                // and one inside a word 1050. A priority low enough to bring the sum to 0 or less
                // hides the item.
                foreach (var (multiplier, item) in set)
                    if (item != null && item.Priority + ((isWordStart ? WordStartScore : InnerScore) * multiplier) is > 0 and var score)
                        scores.Add(item, score);
            });
            // Only the shared instance sorts items of equal score; a local index leaves them as
            // the set yields them.
            foreach (var group in scores.Groups)
                result.AddRange(this == _instance ? group.Order(Comparer<SearchItem>.Create(SearchItemComparison)) : group);
            return;
        }

        string[] others = [.. words.Skip(1).Select(PrepareString)];
        // A local index looks for the second word itself, so only the words from the third on
        // remain to be checked. An empty third word drops that check.
        string[] rest = words.Length > 2 && words[2].Length > 0 ? others[1..] : [];
        var found = new HashSet<SearchItem>();
        WalkExact(word, prefixMatching, (set, _, node) =>
        {
            // A node with an index of its own is asked for the second word there, instead of
            // testing each item of its set.
            if (LocalSearchIndices.TryGetValue(node, out var local))
            {
                var inner = new List<SearchItem>();
                local.FindExactSubsting(second, ref inner, prefixMatching: true);
                found.UnionWith(inner.Where(item => rest.Length == 0 || SearchEngine.IsRelevant(item, rest) != null));
            }
            else
                found.UnionWith(set.Select(static one => one.Item).Where(item => SearchEngine.IsRelevant(item, others) != null));
        });
        // Puts a new list into the caller's variable, in no particular order, while a single word
        // fills the list that was passed in.
        result = [.. found];
    }

    /// <summary>What has the longest part in common with a word, best first.</summary>
    /// <returns>The highest score; 0 without a common letter.</returns>
    public float FindMaxSubstring(string word, ref List<SearchItem> result)
    {
        result.Clear();
        if (word.Length == 0)
            return 0;
        UpdateIndex();
        word = PrepareString(word);
        var scores = new Scores<float>(_descendingFloat);
        // One row for each depth, used again by later branches. Row 0 stays all zero, as nothing
        // has matched above the first letter.
        var rows = new List<int[]> { new int[word.Length] };
        var open = new Stack<(TrieNode Node, int Best, int Depth)>(UsualDepth);
        // Best starts at -1, so a path without a common letter scores below 0 and is left out.
        Push(_root.GetChild(), -1, 1);
        while (open.TryPop(out var at))
        {
            var (node, best, depth) = at;
            // The sibling goes on the stack before the child and so comes off after the child's
            // whole branch. That branch writes only deeper rows, so the parent's row still holds
            // when the sibling reads it.
            Push(node.GetSibling(), best, depth);
            if (rows.Count <= depth)
                rows.Add(new int[word.Length]);
            for (var k = 0; k < word.Length; k++)
            {
                // The length of the common run that ends at this node and at word[k]. For "mars"
                // on the path "ma", the cell for "a" is 1 + 1 = 2.
                rows[depth][k] = node.GetCharacter() != word[k] ? 0 : k == 0 ? 1 : rows[depth - 1][k - 1] + 1;
                if (rows[depth][k] > 0)
                    best = Math.Max(best, rows[depth][k]);
            }
            // The run decides, and the fraction, at most 1, only parts equal runs in favour of
            // shallow nodes: a run of 3 for a word of 4 letters scores 300.25 at depth 4 and 300.1
            // at depth 10.
            var score = (1f / Math.Max(depth, word.Length)) + (CommonLetterScore * best);
            if (score > 0 && _wordInfo.TryGetValue(node, out var set))
                foreach (var (_, item) in set)
                    scores.Add(item, score);
            Push(node.GetChild(), best, depth + 1);
        }
        result.AddRange(scores.Groups.SelectMany(static group => group));
        return scores.Best;

        void Push(TrieNode? node, int best, int depth)
        {
            if (node != null)
                open.Push((node, best, depth));
        }
    }

    /// <summary>The best find of the word that finds best; at most one.</summary>
    public void FindMaxSubstring(string[] words, ref List<SearchItem> result)
    {
        var (found, best) = (new List<SearchItem>(), (Score: 0f, Item: (SearchItem?)null));
        // Of words with equal scores the first one wins.
        foreach (var word in words)
            if (FindMaxSubstring(word, ref found) is var score && found.Count > 0 && score > best.Score)
                best = (score, found[0]);
        result.Clear();
        if (best.Item != null)
            result.Add(best.Item);
    }

    /// <summary>What is written most like a word, best first.</summary>
    /// <returns>How unlike the best one is.</returns>
    public float FindMinDiff(string word, ref List<SearchItem> result)
    {
        result.Clear();
        // An empty word gives 0 just as a perfect match does; only the empty list tells them
        // apart.
        if (word.Length == 0)
            return 0;
        UpdateIndex();
        word = PrepareString(word);
        var scores = new Scores<float>(_descendingFloat);
        var least = Unlike;
        // Cell k holds the cost of turning the first k letters of the word into the path so far.
        // Against an empty path they are all missing: 0, 4, 8 and so on.
        var rows = new List<float[]> { word.Select(static (_, k) => Missing * k).ToArray() };
        var open = new Stack<(TrieNode Node, int Depth)>(UsualDepth);
        if (_root.GetChild() is { } top)
            open.Push((top, 1));
        while (open.TryPop(out var at))
        {
            var (node, depth) = at;
            if (rows.Count <= depth)
                rows.Add(new float[word.Length]);
            var (before, row) = (rows[depth - 1], rows[depth]);
            row[0] = before[0] + Missing;
            if (_wordInfo.TryGetValue(node, out var set))
            {
                // Read from the parent's row, so neither the node's own character nor the last one
                // of the word counts here.
                var difference = before[word.Length - 1];
                foreach (var (_, item) in set)
                    scores.Add(item, 1 / (difference + 1));
                least = Math.Min(least, difference);
            }
            for (var k = 1; k < word.Length; k++)
                row[k] = node.GetCharacter() == word[k - 1] ? before[k - 1]
                    : Math.Min(Math.Min(before[k] + Missing, before[k - 1] + Other), row[k - 1] + Missing);

            // Neither what follows nor what stands beside it can come closer.
            if (row.Min() > least + 1)
                continue;
            if (node.GetSibling() is { } sibling)
                open.Push((sibling, depth));
            if (node.GetChild() is { } child)
                open.Push((child, depth + 1));
        }
        result.AddRange(scores.Groups.SelectMany(static group => group));
        return least;
    }

    /// <summary>Calls for every set below a place where the word has been found whole.</summary>
    private void WalkExact(string word, bool prefixMatching, Action<HashSet<PrioritySearchItem>, bool, TrieNode> collect)
    {
        var open = new Stack<(TrieNode Node, ExactMatchInfo Match)>(UsualDepth);
        // The beginning of a text counts as the beginning of a word, hence the true for
        // PreviousWhiteSpace. The word mustn't be empty, as its first letter is read at once.
        if (_root.GetChild() is { } top)
            open.Push((top, new(false, 0, true, false)));
        while (open.TryPop(out var at))
        {
            var (node, match) = at;
            // The sibling gets the state as it came from the parent, before this node's letter
            // changes it.
            if (node.GetSibling() is { } sibling)
                open.Push((sibling, match));
            // Notes at the first letter whether a word starts here. After a full match the index
            // stays at the word's length, so the flag keeps its value for all nodes below.
            if (match.CurrentMatchIndex == 0)
                match = match with { StartedFromWhiteSpace = match.PreviousWhiteSpace };
            if (!match.HasMatched)
            {
                match = node.GetCharacter() == word[match.CurrentMatchIndex]
                    ? match with { CurrentMatchIndex = match.CurrentMatchIndex + 1, HasMatched = match.CurrentMatchIndex + 1 == word.Length }
                    : match with { CurrentMatchIndex = 0, StartedFromWhiteSpace = false };
            }
            if (match.HasMatched && (match.StartedFromWhiteSpace || !prefixMatching) && _wordInfo.TryGetValue(node, out var set))
                collect(set, match.StartedFromWhiteSpace, node);
            if (node.GetChild() is { } child)
                open.Push((child, match with { PreviousWhiteSpace = char.IsWhiteSpace(node.GetCharacter()) }));
        }
    }

    /// <summary>How far a word has been found on the way to a node.</summary>
    private readonly record struct ExactMatchInfo(bool HasMatched, int CurrentMatchIndex, bool PreviousWhiteSpace, bool StartedFromWhiteSpace);

    /// <summary>The best score of each item, and the items of each score.</summary>
    private sealed class Scores<T>(IComparer<T> order) where T : struct, IComparable<T>
    {
        private readonly Dictionary<SearchItem, T> _best = new(UsualFinds);
        private readonly SortedDictionary<T, HashSet<SearchItem>> _groups = new(order);

        public IEnumerable<HashSet<SearchItem>> Groups => _groups.Values;

        /// <summary>0 without any.</summary>
        public T Best => _groups.Keys.FirstOrDefault();

        public void Add(SearchItem item, T score)
        {
            if (_best.TryGetValue(item, out var before))
            {
                // Only a higher score moves an item, so it stands in one group at a time. A group
                // left empty remains, but a better one then precedes it, which keeps Best right.
                if (score.CompareTo(before) <= 0)
                    return;
                _groups[before].Remove(item);
            }
            _best[item] = score;
            if (!_groups.TryGetValue(score, out var group))
                _groups.Add(score, group = []);
            group.Add(item);
        }
    }
}
