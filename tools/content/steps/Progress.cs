namespace Ostrel.Content;

/// <summary>Tells how many steps are done, once there is something to wait for.</summary>
internal sealed class Progress(int steps)
{
    // Of the lines that a file or another program gets in place of one that changes.
    private const int Lines = 10;

    private readonly Lock _lock = new();
    private int _done, _told;
    private bool _isSlow;

    public void Count(bool wasMade)
    {
        lock (_lock)
        {
            _done++;
            _isSlow |= wasMade;
            if (!_isSlow)
                return;
            var text = $"Pictures and tables: {_done} of {steps}";
            if (!Console.IsOutputRedirected)
                Console.Write(_done < steps ? $"\r{text}" : $"\r{text}\n");
            else if (_done == steps || _done * Lines / steps > _told)
                Console.WriteLine(text);
            _told = _done * Lines / steps;
        }
    }
}
