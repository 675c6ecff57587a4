namespace Ostrel.Service.Notification;

public sealed partial class LocalNotification
{
    /// <summary>What a notification says, and when, whatever its id is.</summary>
    public readonly struct ValuesIdentity : IEquatable<ValuesIdentity>
    {
        private readonly long _ticks;
        private readonly string?[] _texts;
        private readonly int _hash;

        public ValuesIdentity(LocalNotification notification)
        {
            _ticks = notification.FireDate.Ticks;
            // The file has no missing texts, only empty ones.
            _texts = [notification.Title ?? "", notification.AlertBody ?? "",
                .. notification.UserInfo.Keys.Order(StringComparer.Ordinal).SelectMany(key => (string[])[key, notification.UserInfo[key]])];
            var hash = new HashCode();
            hash.Add(_ticks);
            foreach (var text in _texts)
                hash.Add(text);
            _hash = hash.ToHashCode();
        }

        public bool Equals(ValuesIdentity other) => _ticks == other._ticks && _texts.AsSpan().SequenceEqual(other._texts);
        public override bool Equals(object? obj) => obj is ValuesIdentity other && Equals(other);
        public override int GetHashCode() => _hash;
    }
}
