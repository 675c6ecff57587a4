namespace Ostrel;

/// <summary>Work that ends on a later frame with a result, or with none.</summary>
public class Operation<T> : Operation
{
    /// <summary>There once the operation is done.</summary>
    public T? Result { get; private set; }

    /// <summary>The work has ended with this result, which is there from the beginning of the next frame. Any thread.</summary>
    protected internal void Finish(T? result) => PostedActions.Add(() =>
    {
        Result = result;
        Complete();
    });
}
