namespace Ostrel;

public static class ListExtension
{
    /// <summary>Every order is equally likely.</summary>
    public static void Shuffle<T>(this IList<T> list)
    {
        for (var i = 0; i < list.Count; i++)
        {
            Swap(list, i, RandomSource.Range(i, list.Count));
        }
    }

    /// <summary>Heavier items tend to come first: each place is drawn among the items left, in proportion to their weights.</summary>
    /// <param name="weightList">One weight from 0 for each item; used up by the call.</param>
    public static void WeightedShuffle<T>(this IList<T> list, IList<int> weightList)
    {
        var total = weightList.Sum();
        for (var i = 0; i < list.Count && total >= 0; i++)
        {
            if (total == 0)
            {
                Swap(list, i, RandomSource.Range(i, list.Count));
                continue;
            }

            var drawn = RandomSource.Range(0, total);
            for (var j = i; j < list.Count; j++)
            {
                var weight = weightList[j];
                if (drawn < weight)
                {
                    Swap(list, i, j);
                    weightList[j] = weightList[i];
                    total -= weight;
                    break;
                }

                drawn -= weight;
            }
        }
    }

    private static void Swap<T>(IList<T> list, int a, int b) => (list[a], list[b]) = (list[b], list[a]);
}
