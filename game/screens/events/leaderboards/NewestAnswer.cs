namespace Vessick.Presentation;

/// <summary>Lets a screen hear only the answer to its last question: an older one that comes late is dropped.</summary>
public sealed class NewestAnswer
{
    private int _question;

    public void Ask<T>(Func<Task<T>> ask, Action<T> onAnswer, Action<Exception> onFailure) => Await(++_question, ask, onAnswer, onFailure).Forget();

    /// <summary>The same where the answer only says that something is done.</summary>
    public void Ask(Func<Task> ask, Action onDone, Action<Exception> onFailure) => Ask(async () =>
    {
        await ask();
        return true;
    }, _ => onDone(), onFailure);

    /// <summary>Nobody waits any more.</summary>
    public void Drop() => _question++;

    private async Task Await<T>(int question, Func<Task<T>> ask, Action<T> onAnswer, Action<Exception> onFailure)
    {
        T answer;
        try
        {
            answer = await ask();
        }
        catch (Exception failure)
        {
            if (question == _question)
                onFailure(failure);
            return;
        }
        if (question == _question)
            onAnswer(answer);
    }
}
