/*
 * Gathers what several lists need from the server into one question and hands each list its own
 * share of the answer. After Register, nothing is sent until each registered tag has come through
 * RequestObjects; later requests go out at once. While an answer is awaited, new requests wait in
 * a second dictionary, which Finish makes the current one.
 */
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Search;

/// <summary>Asks the server for the objects of all lists in one question at a time.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class ServerObjectsProvider : IServerObjectsProvider
{
    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();

    // In the order in which the lists came; null for one that hasn't told yet what it needs.
    private OrderedDictionary<string, ServerObjects?> _requestObjects = [];

    // For after the answer.
    private OrderedDictionary<string, ServerObjects?> _queueObjects = [];
    private bool _firstRequest;
    private bool _process;

    public void Register(string[] tags)
    {
        _firstRequest = true;
        (_requestObjects, _queueObjects) = ([], []);
        foreach (var tag in tags)
            _requestObjects[tag] = null;
    }

    public void RequestObjects(string tag, ServerObjects serverObjects)
    {
        if (_process)
        {
            // The requests under way must stay as they were sent, so this one waits for Finish. A
            // second one under the same tag replaces the first.
            _queueObjects[tag] = serverObjects;
            return;
        }
        if (_firstRequest && !_requestObjects.ContainsKey(tag))
            Log.Error("Unregistered tag: " + tag);
        _requestObjects[tag] = serverObjects;
        Send();
    }

    private void Send()
    {
        if (_firstRequest && _requestObjects.Values.Contains(null))
            return;
        List<(SkyObjectType, int)> wanted = [.. _requestObjects.Values.OfType<ServerObjects>().SelectMany(request => request.ObjectsIds).Distinct()];
        if (wanted.Count == 0 || _objects == null)
            return;
        _process = true;
        _objects.GetServerSkyObjects(wanted, Finish);
    }

    private void Finish(IReadOnlyList<SkyObject?>? answer)
    {
        // The state moves on before the completions run: one that calls RequestObjects then sends
        // at once, together with what was queued.
        var answered = _requestObjects;
        (_requestObjects, _queueObjects, _firstRequest, _process) = (_queueObjects, [], false, false);
        if (answer != null)
        {
            var found = new Dictionary<(SkyObjectType, int), SkyObject>();
            foreach (var one in answer)
                if (one != null)
                    found[(one.Type, one.Id)] = one;
            foreach (var request in answered.Values)
                request?.Completion?.Invoke([.. request.ObjectsIds.Select(found.GetValueOrDefault).OfType<SkyObject>()]);
        }
        // A completion may have sent the queued requests already.
        if (!_process)
            Send();
    }
}
