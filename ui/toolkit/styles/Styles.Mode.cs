/*
 * Holds what one mode sets itself; for a key that it lacks it asks its parent, and so on up the
 * chain, until null says that none of them has it.
 */
namespace Ostrel;

public sealed partial class Styles
{
    /// <summary>Colours and font sizes of one look. What it lacks comes from its parent.</summary>
    public sealed class Mode
    {
        private readonly Dictionary<string, Color> _colors = [];
        private readonly Dictionary<string, int> _fontSize = [];

        /// <summary>
        /// Set by ReadModes only after its check for circles, since the lookups below follow it
        /// without a limit.
        /// </summary>
        public Mode? Parent { get; internal set; }

        /// <summary>
        /// Own keys without the inherited ones: Compare lists these, but looks them up in the other
        /// mode with its parents.
        /// </summary>
        internal IReadOnlyCollection<string> ColorKeys => _colors.Keys;
        internal IReadOnlyCollection<string> FontSizeKeys => _fontSize.Keys;

        public void AddColor(string key, Color color) => _colors[key] = color;
        public void AddFontSize(string key, int size) => _fontSize[key] = size;
        public Color? ColorByKey(string key) => _colors.TryGetValue(key, out var color) ? color : Parent?.ColorByKey(key);
        public int? FontSizeByKey(string key) => _fontSize.TryGetValue(key, out var size) ? size : Parent?.FontSizeByKey(key);
    }
}
