using Engine;

namespace Client;

/// <summary>Somebody of the realm with whom players talk.</summary>
[Scripted]
public sealed class NpcPlayer(SceneObject? p) : AnimalPlayer(p)
{
    private int _taskEffect = -1;

    /// <summary>The mark over the head: 1 has a task, 2 waits for it, 3 thanks for it; anything else for none.</summary>
    public int taskEffect
    {
        get => _taskEffect;
        set
        {
            _taskEffect = value;
            checkTaskEffect();
        }
    }

    private void checkTaskEffect() => addHangerEffect(PlayerEffect.NPC_TASK_HEAD_EFFECT, _taskEffect switch
    {
        1 => "npc_task_accept",
        2 => "npc_task_doing",
        3 => "npc_task_finish",
        _ => null,
    });

    private protected override void OnBody()
    {
        checkTaskEffect();
    }

    public void playSelectedSound()
    {
        if (data is MonsterData { selectedSound: { Length: > 0 } sound })
            AudioManager.play(sound);
    }
}
