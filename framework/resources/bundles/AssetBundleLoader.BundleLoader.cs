using System.Collections;

namespace Ostrel;

public static partial class AssetBundleLoader
{
    /// <summary>Reads each bundle once, however many ask for it, and ends it with its last holder.</summary>
    public static class BundleLoader
    {
        private static readonly CompletionMap<Action<AssetBundle?>> _waiting = new();
        private static IdentifiedRefCounting<string, AssetBundle> _bundles = new();

        /// <summary>Answers on a later frame, but inside the call when there is no such file.</summary>
        public static void LoadBundle(string path, Action<AssetBundle?> complete)
        {
            if (Utils.IsFileExists(path, () => complete(null)) != false)
                Dispatcher.Add(LoadBundleRoutine(path, complete));
        }

        public static void UnloadBundle(AssetBundle? bundle)
        {
            if (bundle != null && _bundles.DecrementRefCount(bundle) == 0)
                bundle.Dispose();
        }

        internal static void Reset()
        {
            foreach (var bundle in _bundles.All)
                bundle.Dispose();
            _bundles = new();
            _waiting.Clear();
        }

        private static IEnumerator LoadBundleRoutine(string path, Action<AssetBundle?> complete)
        {
            var isFirst = !_waiting.HasCompletions(path);
            _waiting.AddCompletion(path, complete);
            var bundle = _bundles.GetCachedObj(path);
            if (bundle == null)
            {
                // The first one reads it for all.
                if (!isFirst)
                    yield break;
                var reading = BackgroundReading.Start(() => AssetBundle.Read(path));
                yield return reading;
                BackgroundReading.Take(reading);
                bundle = reading.Result;
            }

            var waiting = _waiting.GetAndClearCompletions(path) ?? [];

            // All are counted before the first hears of it, who might let go at once.
            for (var i = 0; bundle != null && i < waiting.Count; i++)
                _bundles.IncrementRefCount(path, bundle);
            foreach (var answer in waiting)
                answer(bundle);
        }
    }
}
