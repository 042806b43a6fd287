#pragma once

#include "games/kit/plots/plot_animations.h"

// The nine plots, by their numbers. "TanZhang" is the detective, "GuaiDao" the thief and "CunMin" the villager.

namespace Zelto {

/// 1: a thief has been at work, and the cat asks the child for help.
class PlotMap final : public PlotAnimations
{
    Routine Story() override;
};

/// 2: the cat arrives in a town.
class PlotEnter final : public PlotAnimations
{
    Routine Story() override;
};

/// 3: the thief runs off, and a villager tells what is missing. Its first clip is the book's.
class PlotFindStart final : public PlotAnimations
{
    void OnFrame() override;
    Routine Story() override;
};

/// 4: all is found, but the thief has left a riddle. Its first clip is the book's.
class PlotFindEnd final : public PlotAnimations
{
    void OnFrame() override;
    Routine Story() override;
};

/// 5: the thief is caught. Its second clip is the book's. It leaves a heart behind; see PlotHeartController.
class PlotLineEnd final : public PlotAnimations
{
    void OnFrame() override;
    Routine Story() override;
    void DropCage(Ref<Object> longzi);
};

/// On the trap of plots 5 and 6: each town of the detective books has its own.
class TownTrap final : public Component
{
    void OnCreated() override;
};

/// 6: the town celebrates.
class PlotFinishBook final : public PlotAnimations
{
public:
    std::vector<Ref<Puppet>> cunmins;
    FIELDS(cunmins)

private:
    Routine Story() override;
};

/// 7: the cup for all five books.
class PlotFinishAllBook final : public PlotAnimations
{
    Routine Story() override;
};

/// 8: opens the fishing game.
class PlotNumber final : public PlotAnimations
{
    Routine Story() override;
};

/// 9: opens the tree game.
class PlotAlphabet final : public PlotAnimations
{
    Routine Story() override;
};

} // namespace Zelto
